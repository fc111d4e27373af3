#!/usr/bin/env python3
"""Draws the flags of all countries from one line each; emblems are simplified.

A flag is a list of layers on a field 90 wide and 60 high:

  h COLOURS, v COLOURS     stripes from the top, from the hoist; "w3" is three times as broad as "w"
  box C X Y W H            rectangle
  poly C X Y X Y ...       polygon
  tri C [REACH]            triangle at the hoist
  disc C X Y R [RY]        disc; `ring C X Y R WIDTH` its outline
  star C X Y R [POINTS]    star; `sun C X Y R` one with many rays
  stars C R X Y X Y ...    stars of one size
  moon C BACK X Y R        crescent that opens towards the fly
  cross C WIDTH [X]        cross through the whole field; `nordic C [C]` one with its inner colour
  salt C WIDTH             diagonal cross
  bend C WIDTH [up]        band from the upper hoist down, or from the lower hoist up
  line C WIDTH X Y X Y ... broken line
  teeth C X N              hoist with a serrated edge
  jack [SCALE]             crossed crosses of an ensign, in its canton
  arms C C X Y             shield of two colours
  bird C X Y SIZE          bird with open wings
  tree C X Y SIZE          tree; `leaf`, `palm` likewise
"""
import math

from artkit import *

WIDTH, HEIGHT = 90, 60
COLOURS = {"k": "#2B2630", "w": "#FFFFFF", "r": "#D8323C", "b": "#2456A6", "n": "#1D3F80", "g": "#1E9150", "y": "#FFCF33",
           "s": "#62B5E5", "o": "#F58A33", "m": "#8E2140", "t": "#A9744A", "d": "#12684A", "l": "#A8B0BE", "c": "#3CC0C8"}

FLAGS = """
AD v b y r; arms r y 45 30
AE h g w k; box r 0 0 23 60
AF v k r g; ring w 45 30 9 3; disc w 45 30 4
AG box r 0 0 90 60; poly w 0 0 90 0 45 60; poly b 0 0 90 0 61 38 29 38; poly k 0 0 90 0 72 24 18 24; sun y 45 22 12; box b 28 24 34 10
AI box n 0 0 90 60; jack; arms w c 67 32
AL box r 0 0 90 60; bird k 45 31 20; disc k 41 17 4; disc k 49 17 4
AM h r b o
AO h r k; ring y 45 30 11 4; star y 45 30 7; line y 4 34 44 56 36
AQ box b 0 0 90 60; disc w 48 30 19 16; disc w 31 22 5 8; disc b 43 49 7 6
AR h s w s; sun y 45 30 9
AS box n 0 0 90 60; poly r 90 0 0 30 90 60; poly w 90 5 12 30 90 55; bird t 68 30 13
AT h r w r
AU box n 0 0 90 60; jack; star w 22 46 8 7; stars w 4 67 11 67 50 57 28 78 24; star w 72 34 2
AW box s 0 0 90 60; box y 0 40 90 4; box y 0 48 90 4; star w 16 16 12 4; star r 16 16 9 4
AX box b 0 0 90 60; nordic y r
AZ h s r g; moon w r 42 30 8; star w 52 30 5 8
BA box b 0 0 90 60; poly y 26 0 76 0 76 60; stars w 4 20 4 30 16 40 28 50 40 60 52
BB v b y b; line k 4 45 15 45 46; line k 4 36 19 37 33 53 33 54 19
BD box g 0 0 90 60; disc r 41 30 17
BE v k y r
BF h r g; star y 45 30 11
BG h w g r
BH box r 0 0 90 60; teeth w 24 5
BI box r 0 0 90 60; poly g 0 0 45 30 0 60; poly g 90 0 45 30 90 60; salt w 9; disc w 45 30 15; stars r 5 45 22 38 35 52 35
BJ h y r; box g 0 0 36 60
BL v b w r
BM box r 0 0 90 60; jack; arms w g 67 32
BN box y 0 0 90 60; poly w 0 8 90 42 90 58 0 26; poly k 0 24 90 56 90 70 0 40; disc r 45 32 10; box y 43 20 4 22
BO h r y g; disc s 45 30 8; disc t 45 32 5
BQ box w 0 0 90 60; poly y 0 0 34 0 0 22; poly b 90 0 90 60 0 60; ring k 28 29 9 3; star r 28 29 6 6
BR box g 0 0 90 60; poly y 45 5 84 30 45 55 6 30; disc b 45 30 13; line w 3 33 27 45 27 57 34
BS h c y c; tri k
BT poly y 0 0 90 0 0 60; poly o 90 0 90 60 0 60; line w 7 18 46 30 34 42 38 50 24 62 26 74 13
BV box r 0 0 90 60; nordic w b
BW h s9 w2 k5 w2 s9
BY h r2 g; box w 0 0 11 60; line r 4 5 0 5 60
BZ box b 0 0 90 60; box r 0 0 90 6; box r 0 54 90 6; disc w 45 30 19; ring g 45 30 16 3; tree g 45 31 10
CA v r w2 r; leaf r 45 30 18
CC box g 0 0 90 60; disc y 20 17 10; palm g 20 18 7; moon y g 44 30 8; stars y 4 68 12 68 50 58 28 78 25
CD box s 0 0 90 60; bend y 20 up; bend r 13 up; star y 16 15 11
CF h b w g y; box r 39 0 12 60; star y 14 8 7
CG poly g 0 0 62 0 0 41; poly y 0 60 0 40 62 0 90 0 90 20 28 60; poly r 90 60 28 60 90 19
CH box r 0 0 90 60; box w 39 13 12 34; box w 28 24 34 12
CI v o w g
CK box n 0 0 90 60; jack; stars w 3 67 14 77 18 83 28 81 39 73 46 61 46 53 39 51 28 57 18
CL h w r; box b 0 0 30 30; star w 15 15 9
CM v g r y; star y 45 30 10
CN box r 0 0 90 60; star y 17 17 11; stars y 4 34 7 40 14 40 24 34 31
CO h y2 b r
CR h b w r2 w b
CU h b w b w b; tri r; star w 15 30 9
CV box b 0 0 90 60; box w 0 30 90 15; box r 0 35 90 5; stars y 3 34 22 44 26 49 37 44 48 34 52 24 48 19 37 24 26
CW box b 0 0 90 60; box y 0 38 90 8; star w 14 12 5; star w 26 20 7
CX poly b 0 0 90 60 0 60; poly g 0 0 90 0 90 60; disc y 45 30 9; bird y 68 15 9; stars w 4 20 30 20 54 12 42 29 40
CY box w 0 0 90 60; poly o 24 30 36 20 50 22 70 10 62 24 52 33 36 36; line g 3 30 44 42 50 48 50 60 44
CZ h w r; tri b
DE h k r y
DJ h s g; tri w; star r 15 30 8
DK box r 0 0 90 60; nordic w
DM box g 0 0 90 60; cross y 15; cross k 10; cross w 5; disc r 45 30 14; bird g 45 30 9
DO box b 0 0 90 60; box r 45 0 45 30; box r 0 30 45 30; cross w 12; arms r b 45 30
DZ v g w; moon r w 44 30 14; star r 55 30 7
EC h y2 b r; disc s 45 31 9 11; bird t 45 17 8
EE h s k w
EG h r w k; bird y 45 30 10
EH h k w g; tri r 26; moon r w 50 30 8; star r 60 30 4
ER h g s; poly r 0 0 90 30 0 60; ring y 26 30 12 3; tree y 26 30 7
ES h r y2 r; arms r y 30 30
ET h g y r; disc b 45 30 15; star y 45 30 12
FI box w 0 0 90 60; nordic b
FJ box s 0 0 90 60; jack; arms w r 67 32
FK box n 0 0 90 60; jack; arms s w 67 32
FM box s 0 0 90 60; stars w 6 45 12 45 48 25 30 65 30
FO box w 0 0 90 60; nordic b r
FR v b w r
GA h g y b
GB jack 2
GD box r 0 0 90 60; box y 9 9 72 42; poly g 9 9 45 30 9 51; poly g 81 9 45 30 81 51; disc r 45 30 10; star y 45 30 9; stars y 4 18 5 45 5 72 5 18 55 45 55 72 55
GE box w 0 0 90 60; cross r 10; box r 17 10 10 4; box r 20 7 4 10; box r 63 10 10 4; box r 66 7 4 10; box r 17 46 10 4; box r 20 43 4 10; box r 63 46 10 4; box r 66 43 4 10
GF v b w r
GG box w 0 0 90 60; cross r 14; box y 22 27 46 6; box y 42 10 6 40
GH h r y g; star k 45 30 10
GI h w2 r; box r 25 22 40 15; box r 27 14 8 10; box r 41 10 8 14; box r 55 14 8 10; line y 3 45 38 45 52 49 52
GL h w r; poly r 15 30 17 21 24 15 34 12 44 15 51 21 53 30; poly w 15 30 17 39 24 45 34 48 44 45 51 39 53 30
GM h r6 w b4 w g6
GN v r y g
GP v b w r
GQ h g w r; tri b 24; tree d 48 30 8
GR h b w b w b w b w b; box b 0 0 33 33; box w 13 0 7 33; box w 0 13 33 7
GS box n 0 0 90 60; jack; arms g w 67 32
GT v s w s; ring g 45 32 9 3; bird g 45 29 8
GU box r 0 0 90 60; box n 4 4 82 52; disc r 45 30 12 18; disc s 45 30 10 16; palm t 45 30 9
GW h y g; box r 0 0 30 60; star k 15 30 9
GY box g 0 0 90 60; poly w 0 0 90 30 0 60; poly y 0 4 82 30 0 56; poly k 0 0 48 30 0 60; poly r 0 4 42 30 0 56
HK box r 0 0 90 60; disc w 45 18 5 9; disc w 56 26 8 5; disc w 52 39 6 7; disc w 38 39 6 7; disc w 34 26 8 5; star r 45 30 5
HM box n 0 0 90 60; jack; star w 22 46 8 7; stars w 4 67 11 67 50 57 28 78 24; star w 72 34 2
HN h c w c; stars c 4 45 30 34 25 56 25 34 36 56 36
HR h r w b; arms r w 45 30; box w 38 21 7 6; box r 45 21 7 6; box r 38 27 7 6; box w 45 27 7 6
HT h b r; box w 31 19 28 22; palm g 45 30 9
HU h r w g
ID h r w
IE v g w o
IL box w 0 0 90 60; box b 0 7 90 8; box b 0 45 90 8; line b 3 45 19 54 35 36 35 45 19; line b 3 45 41 54 25 36 25 45 41
IM box r 0 0 90 60; line w 7 45 30 45 14 57 12; line w 7 45 30 59 38 55 49; line w 7 45 30 31 38 22 30
IN h o w g; ring b 45 30 8 2; star b 45 30 7 12
IO h w b w b w b w b; jack; palm g 67 28 13
IQ h r w k; line g 4 28 30 36 30 36 26; line g 4 42 33 42 26 48 26 48 33; line g 4 55 33 62 33 62 26
IR h g w r; disc r 45 30 7 8; disc w 45 29 4 6; box r 44 22 2 16
IS box b 0 0 90 60; nordic w r
IT v g w r
JE box w 0 0 90 60; salt r 8; arms r y 45 14
JM poly g 0 0 90 0 45 30; poly g 0 60 90 60 45 30; poly k 0 0 45 30 0 60; poly k 90 0 45 30 90 60; salt y 10
JO h k w g; tri r 45; star w 15 30 6 7
JP box w 0 0 90 60; disc r 45 30 18
KE h k6 w r6 w g6; line w 3 34 12 56 48; line w 3 56 12 34 48; disc r 45 30 9 16; disc k 38 30 3 10; disc k 52 30 3 10; disc w 45 30 3 5
KG box r 0 0 90 60; sun y 45 30 18; disc r 45 30 10; disc y 45 30 8; line r 2 38 27 52 33; line r 2 38 33 52 27
KH h b r2 b; box w 28 36 34 6; box w 32 28 6 10; box w 41 20 8 18; box w 52 28 6 10
KI h r b; sun y 45 30 13; box b 0 31 90 29; line w 4 0 37 15 34 30 37 45 34 60 37 75 34 90 37; line w 4 0 47 15 44 30 47 45 44 60 47 75 44 90 47; line w 4 0 56 15 53 30 56 45 53 60 56 75 53 90 56; bird y 45 9 8
KM h y w r b; tri g 42; moon w g 14 30 10; stars w 3 23 21 23 27 23 33 23 39
KN poly g 0 0 90 0 0 60; poly r 90 0 90 60 0 60; bend y 24 up; bend k 17 up; star w 30 41 7; star w 60 20 7
KP h b3 w r10 w b3; disc w 32 30 11; star r 32 30 10
KR box w 0 0 90 60; disc r 45 30 14; poly b 31 30 38 33 45 30 52 27 59 30 56 39 45 44 34 39; line k 3 16 14 24 8; line k 3 20 18 28 12; line k 3 66 8 74 14; line k 3 62 12 70 18; line k 3 16 46 24 52; line k 3 20 42 28 48; line k 3 66 52 74 46; line k 3 62 48 70 42
KW h g w r; poly k 0 0 23 20 23 40 0 60
KY box n 0 0 90 60; jack; arms r s 67 32
KZ box c 0 0 90 60; sun y 48 25 15; line y 4 31 36 40 44 48 46 56 44 65 36; line y 3 6 0 6 60
LA h r b2 r; disc w 45 30 12
LB h r w2 r; tree g 45 31 15
LC box s 0 0 90 60; poly w 45 6 64 52 26 52; poly k 45 13 61 52 29 52; poly y 45 32 64 52 26 52
LI h b r; poly y 14 22 16 10 21 16 25 7 29 16 34 10 36 22
LK box y 0 0 90 60; box g 5 5 11 50; box o 16 5 11 50; box m 31 5 54 50; disc y 56 32 12 6; disc y 68 22 5; line y 4 48 34 48 44; line y 4 64 34 64 44; line y 4 46 28 40 16; line y 3 74 36 74 14
LR h r w r w r w r w r w r; box b 0 0 27 27; star w 14 13 9
LS h b3 w4 g3; poly k 45 19 56 38 34 38; line k 3 45 15 45 20
LT h y g r
LU h r w s
LV h m2 w m2
LY h r k2 g; moon w k 43 30 9; star w 53 30 5
MA box r 0 0 90 60; line d 3 45 17 53 42 32 26 58 26 37 42 45 17
MC h r w
MD v b y r; bird t 45 29 11; arms r b 45 32
ME box y 0 0 90 60; box r 4 4 82 52; bird y 45 31 17
MF v b w r
MG h r g; box w 0 0 30 60
MH box b 0 0 90 60; poly o 0 60 90 5 90 15; poly w 0 60 90 15 90 27; star w 20 18 14 12
MK box r 0 0 90 60; poly y 0 0 14 0 45 30; poly y 90 0 76 0 45 30; poly y 0 60 14 60 45 30; poly y 90 60 76 60 45 30; poly y 40 0 50 0 45 30; poly y 40 60 50 60 45 30; poly y 0 24 0 36 45 30; poly y 90 24 90 36 45 30; disc r 45 30 12; disc y 45 30 10
ML v g y r
MM h y g r; star w 45 31 20
MN v r b r; disc y 15 24 4; box y 7 33 4 18; box y 19 33 4 18; disc y 15 42 3; line y 3 15 10 15 16
MO box g 0 0 90 60; disc w 45 33 6 11; disc w 33 36 8 5; disc w 57 36 8 5; line w 3 30 46 60 46; stars y 4 45 12 33 15 57 15
MP box b 0 0 90 60; ring g 45 30 20 5; poly l 38 46 40 20 50 20 52 46; star w 45 28 12
MQ h g k; tri r
MR box g 0 0 90 60; box r 0 0 90 10; box r 0 50 90 10; disc y 45 28 17; disc g 45 22 18; star y 45 22 7
MS box n 0 0 90 60; jack; arms s g 67 32
MT v w r; box l 9 11 14 4; box l 14 6 4 14
MU h r b y g
MV box r 0 0 90 60; box g 20 14 50 32; moon w g 47 30 11
MW h k r g; sun r 45 19 12; box r 20 20 50 8
MX v g w r; bird t 45 28 9; line g 3 37 37 45 41 53 37
MY h r w r w r w r w r w r w r w; box n 0 0 45 34; moon y n 18 17 11; star y 31 17 9 14
MZ h g9 w k9 w y9; tri r 39; star y 14 30 11; line k 3 8 35 20 25
NA poly b 0 0 90 0 0 60; poly g 90 0 90 60 0 60; bend w 22 up; bend r 15 up; sun y 20 16 11
NC h b r g; disc k 32 30 16; disc y 32 30 14; line k 4 32 18 32 42; disc k 32 30 4
NE h o w g; disc o 45 30 8
NF v g w2 g; tree g 45 30 19
NG v g w g
NI h b w b; poly y 45 21 54 37 36 37; poly s 45 26 50 35 40 35
NL h r w b
NO box r 0 0 90 60; nordic w b
NP box w 0 0 90 60; poly b 22 2 68 31 45 31 68 58 22 58; poly r 26 9 57 28 36 28 60 54 26 54; disc w 35 23 4; sun w 36 43 7
NR box b 0 0 90 60; box y 0 27 90 5; star w 23 45 10 12
NU box y 0 0 90 60; jack; star y 22 15 6
NZ box n 0 0 90 60; jack; stars w 6 67 12 67 49 57 28 78 25; stars r 4 67 12 67 49 57 28 78 25
OM h w r g; box r 0 0 23 60; line w 3 6 6 17 17; line w 3 17 6 6 17
PA box w 0 0 90 60; box r 45 0 45 30; box b 0 30 45 30; star b 22 15 9; star r 67 45 9
PE v r w r
PF h r w2 r; disc y 45 30 11; box b 34 31 22 4; disc o 45 28 5; disc b 45 37 8 3
PG poly r 0 0 90 0 90 60; poly k 0 0 90 60 0 60; bird y 62 19 13; stars w 4 24 34 24 54 14 42 33 40
PH h b r; tri w 45; sun y 15 30 9; stars y 3 5 8 5 52 38 30
PK box d 0 0 90 60; box w 0 0 23 60; moon w d 54 31 14; star w 64 21 6
PL h w r
PM v b w r
PN box n 0 0 90 60; jack; arms b y 67 32
PR h r w r w r; tri b; star w 15 30 9
PS h k w g; tri r 30
PT v g2 r3; disc y 36 30 13; arms r w 36 30
PW box s 0 0 90 60; disc y 41 30 17
PY h r w b; ring g 45 30 8 2; star y 45 30 5
QA box m 0 0 90 60; teeth w 26 9
RE v b w r
RO v b y r
RS h r b w; arms r w 32 28; poly y 26 15 28 8 32 12 36 8 38 15
RU h w b r
RW h s2 y g; sun y 72 14 10
SA box g 0 0 90 60; line w 4 22 18 30 18 30 26; line w 4 38 16 38 26 47 26 47 18; line w 4 55 26 66 26 66 16; line w 4 24 41 66 41; line w 3 60 37 60 45
SB poly b 0 0 90 0 0 60; poly g 90 0 90 60 0 60; bend y 7 up; stars w 4 10 9 30 9 20 17 10 25 30 25
SC box g 0 0 90 60; poly w 0 60 90 40 90 0 30 0; poly r 0 60 90 40 90 0 60 0; poly y 0 60 60 0 30 0; poly b 0 60 30 0 0 0; poly w 0 60 90 41 90 20
SD h r w k; tri g 30
SE box b 0 0 90 60; nordic y
SG h r w; moon w r 18 15 10; stars w 3 30 7 24 12 36 12 27 20 34 20
SH box n 0 0 90 60; jack; arms y b 67 32
SI h w b r; arms b w 24 20
SJ box r 0 0 90 60; nordic w b
SK h w b r; arms r r 28 30; box w 26 21 4 16; box w 22 24 12 3; box w 20 30 16 3
SL h g w s
SM h w s; disc y 45 31 10; disc s 45 30 7; poly w 45 25 51 35 39 35
SN v g y r; star g 45 30 9
SO box s 0 0 90 60; star w 45 30 14
SR h g2 w r4 w g2; star y 45 30 10
SS h k6 w r6 w g6; tri b 45; star y 15 30 9
ST h g2 y3 g2; tri r 24; stars k 7 46 30 70 30
SV h b w b; ring g 45 30 8 2; poly y 45 25 50 34 40 34
SX h r b; tri w 45; arms b y 16 30
SY h g w k; stars r 7 25 30 45 30 65 30
SZ h b3 y r8 y b3; line y 3 14 30 76 30; disc k 45 30 20 9; disc w 50 30 13 7; line k 3 50 24 50 36
TC box n 0 0 90 60; jack; arms y r 67 32
TD v n y r
TF box n 0 0 90 60; box w 0 0 38 28; box b 0 0 12 26; box w 12 0 12 26; box r 24 0 12 26; stars w 4 66 20 55 32 77 32 59 46 73 46
TG h g y g y g; box r 0 0 36 36; star w 18 18 12
TH h r w b2 w r
TJ h r2 w3 g2; poly y 38 36 36 27 42 31 45 25 48 31 54 27 52 36; stars y 2 34 22 45 19 56 22
TK box n 0 0 90 60; poly y 22 44 78 44 68 8 56 22; line y 4 18 50 80 50; stars w 4 14 10 14 34 7 21 22 18
TL box r 0 0 90 60; tri y 45; tri k 30; star w 11 30 9
TM box g 0 0 90 60; box m 12 0 16 60; disc y 20 10 5; disc y 20 24 5; disc y 20 38 5; disc y 20 52 5; moon w g 46 17 9; stars w 2 55 10 60 14 55 18 61 21
TN box r 0 0 90 60; disc w 45 30 16; moon r w 44 30 11; star r 49 30 6
TO box r 0 0 90 60; box w 0 0 38 30; box r 16 5 7 20; box r 9 12 20 7
TR box r 0 0 90 60; moon w r 35 30 16; star w 54 30 8
TT box r 0 0 90 60; bend w 24; bend k 16
TV box s 0 0 90 60; jack; stars y 4 54 48 62 40 62 52 70 34 72 46 80 26 80 38 76 14 84 12
TW box r 0 0 90 60; box n 0 0 45 30; sun w 22 15 11
TZ poly g 0 0 90 0 0 60; poly s 90 0 90 60 0 60; bend y 24 up; bend k 16 up
UA h b y
UG h k y r k y r; disc w 45 30 11; bird l 45 31 8; disc r 45 22 2
UM h r w r w r w r w r w r w r; box n 0 0 42 32; stars w 3 7 6 18 6 29 6 12 13 24 13 35 13 7 20 18 20 29 20 12 27 24 27 35 27
US h r w r w r w r w r w r w r; box n 0 0 42 32; stars w 3 7 6 18 6 29 6 12 13 24 13 35 13 7 20 18 20 29 20 12 27 24 27 35 27
UY h w b w b w b w b w; box w 0 0 33 33; sun y 16 16 12
UZ h s9 r w9 r g9; moon w s 14 10 7; stars w 2 26 14 32 14 38 14 32 8 38 8 38 3
VA v y w; line l 4 60 42 74 20; line y 4 75 42 61 20; poly y 61 18 64 9 67 6 71 9 74 18
VC v b y2 g; poly g 37 18 43 28 37 38 31 28; poly g 53 18 59 28 53 38 47 28; poly g 45 32 51 42 45 52 39 42
VE h y b r; stars w 3 27 37 30 30 36 25 42 23 48 23 54 25 60 30 63 37
VG box n 0 0 90 60; jack; arms g y 67 32
VI box w 0 0 90 60; bird y 45 30 19; arms r b 45 32; line b 4 11 22 16 38 21 22; line b 4 75 22 75 38
VN box r 0 0 90 60; star y 45 30 17
VU h r g; poly k 0 0 45 30 0 60; line k 14 40 30 95 30; line y 4 0 3 38 30 0 57; line y 4 38 30 90 30; ring y 13 30 6 3
WF v b w r
WS box r 0 0 90 60; box b 0 0 45 30; stars w 4 23 6 23 25 15 14 31 12; star w 27 18 2
YE h r w k
YT v b w r
ZA h r b; poly w 0 0 12 0 45 22 90 22 90 38 45 38 12 60 0 60; poly g 0 2 6 0 42 26 90 26 90 34 42 34 6 60 0 58; poly y 0 9 31 30 0 51; poly k 0 14 24 30 0 46
ZM box g 0 0 90 60; box r 60 22 10 38; box k 70 22 10 38; box o 80 22 10 38; bird o 75 12 12
ZW h g y r k y r g; tri k 48; tri w 44; star r 14 30 11; bird y 14 30 7
"""

# Of 100 units around the middle.
SHAPES = {
    "bird": "M0 -60Q16 -62 18 -44L14 -30Q40 -34 56 -66Q78 -50 92 -66Q98 -10 52 14L28 24L26 44L44 70H14L0 92L-14 70H-44L-26 44L-28 24"
            "L-52 14Q-98 -10 -92 -66Q-78 -50 -56 -66Q-40 -34 -14 -30L-18 -44Q-16 -62 0 -60Z",
    "tree": "M0 -100L34 -56H18L56 -10H30L78 44H12V90H-12V44H-78L-30 -10H-56L-18 -56H-34Z",
    "palm": "M-8 100L-6 -14Q-44 -12 -66 22Q-70 -30 -26 -42Q-62 -62 -84 -38Q-68 -92 -8 -66Q0 -100 40 -92Q18 -84 14 -62Q66 -82 86 -26"
            "Q56 -50 30 -38Q70 -18 64 26Q40 -12 8 -14L14 100Z",
    "leaf": "M0 -100L18 -64L38 -74L30 -22L54 -48L60 -32L90 -36L78 -4L92 6L46 44L52 60L6 54V100H-6V54L-52 60L-46 44L-92 6L-78 -4"
            "L-90 -36L-60 -32L-54 -48L-30 -22L-38 -74L-18 -64Z",
}


class Flag:
    """Carries out the layers of one flag."""

    def __init__(self, art):
        self.art = art

    def draw(self, layers):
        for layer in layers.split(";"):
            name, *words = layer.split()
            getattr(self, name)(*(words if name in "hv" else map(self.read, words)))

    def read(self, word):
        return COLOURS[word] if word in COLOURS else word if word == "up" else float(word)

    def shape(self, name, colour, x, y, size):
        self.art.push(f"translate({num(x)} {num(y)}) scale({size / 100:.2f})")
        self.art.fill(SHAPES[name], colour).pop()

    def bird(self, *where):
        self.shape("bird", *where)

    def tree(self, *where):
        self.shape("tree", *where)

    def palm(self, *where):
        self.shape("palm", *where)

    def leaf(self, *where):
        self.shape("leaf", *where)

    def stripes(self, colours, paint):
        weighted = [(COLOURS[colour[0]], int(colour[1:] or 1)) for colour in colours]
        total, start = sum(weight for _, weight in weighted), 0
        for colour, weight in weighted:
            paint(colour, start / total, 1 - start / total)  # to the end, so that no seam shows
            start += weight

    def h(self, *colours):
        self.stripes(colours, lambda colour, at, size: self.box(colour, 0, HEIGHT * at, WIDTH, HEIGHT * size))

    def v(self, *colours):
        self.stripes(colours, lambda colour, at, size: self.box(colour, WIDTH * at, 0, WIDTH * size, HEIGHT))

    def box(self, colour, x, y, w, h):
        self.art.fill(f"M{num(x)} {num(y)}h{num(w)}v{num(h)}h{num(-w)}Z", colour)

    def path(self, points):
        return "M" + "L".join(f"{num(x)} {num(y)}" for x, y in zip(points[::2], points[1::2]))

    def poly(self, colour, *points):
        self.art.fill(self.path(points) + "Z", colour)

    def line(self, colour, width, *points):
        self.art.stroke(self.path(points), colour, width)

    def tri(self, colour, reach=36):
        self.poly(colour, 0, 0, reach, HEIGHT / 2, 0, HEIGHT)

    def disc(self, colour, x, y, r, ry=None):
        self.art.fill(ellipse(x, y, r, ry), colour)

    def ring(self, colour, x, y, r, width):
        self.art.stroke(ellipse(x, y, r), colour, width)

    def star(self, colour, x, y, r, points=5):
        self.art.fill(star(x, y, r, r * (.42 if points < 7 else .6), int(points), 0), colour)

    def stars(self, colour, r, *places):
        for x, y in zip(places[::2], places[1::2]):
            self.star(colour, x, y, r)

    def sun(self, colour, x, y, r):
        self.art.fill(star(x, y, r, r * .62, 12, 0), colour)

    def moon(self, colour, back, x, y, r):
        self.disc(colour, x, y, r)
        self.disc(back, x + r * .32, y, r * .8)

    def cross(self, colour, width, x=WIDTH / 2):
        self.box(colour, x - width / 2, 0, width, HEIGHT)
        self.box(colour, 0, (HEIGHT - width) / 2, WIDTH, width)

    def nordic(self, colour, inner=None):
        self.cross(colour, 14 if inner else 11, 32)
        if inner:
            self.cross(inner, 7, 32)

    def salt(self, colour, width):
        self.bend(colour, width)
        self.bend(colour, width, "up")

    def bend(self, colour, width, up=None):
        self.line(colour, width, -9, 66 if up else -6, 99, -6 if up else 66)

    def teeth(self, colour, x, count):
        step = HEIGHT / count
        edge = [value for i in range(int(count)) for value in (x, i * step, x + 10, (i + .5) * step)]
        self.poly(colour, 0, 0, *edge, x, HEIGHT, 0, HEIGHT)

    def jack(self, scale=1):
        self.art.push(f"scale({num(scale / 2)})", clip="M0 0H90V60H0Z")
        self.box(COLOURS["n"], 0, 0, WIDTH, HEIGHT)
        self.salt("#FFFFFF", 13)
        self.salt(COLOURS["r"], 5)
        self.cross("#FFFFFF", 20)
        self.cross(COLOURS["r"], 12)
        self.art.pop()

    def arms(self, upper, lower, x, y):
        shield = f"M{num(x - 8)} {num(y - 10)}h16v10q0 8 -8 12q-8 -4 -8 -12Z"
        self.art.fill(shield, upper).push(clip=shield)
        self.box(lower, x - 8, y + 1, 16, 12)
        self.art.pop().stroke(shield, mix(upper, INK, .35), 1.6)


def flag(layers):
    """On cloth with soft corners, lit from above like all of our pictures."""
    art = Art(96, 66)
    cloth = rrect(3, 3, 90, 60, 9)
    art.push(clip=cloth).push("translate(3 3)")
    Flag(art).draw(layers)
    art.pop().stroke("M3 6.5H93", WHITE, 4, .35).stroke("M3 61H93", INK, 5, .16).pop()
    return art.stroke(cloth, INK, 4)


def codes():
    return [line.split(maxsplit=1) for line in FLAGS.strip().splitlines()]


if __name__ == "__main__":
    for code, layers in codes():
        flag(layers).save("flags", "Flag_" + code)
