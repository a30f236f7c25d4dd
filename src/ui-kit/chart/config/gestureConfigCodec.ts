import { clamp } from '../units';
import type { ValueOf } from './codec';
import {
  type Codec,
  flag,
  integer,
  number,
  oneOf,
  optional,
  orDefault,
  record,
  string,
} from './codec';

/** How far and how long the chart keeps scrolling after a fling. */
const toleranceConfigCodec = record({
  maxDuration: orDefault(1000, integer),
  distanceFactor: orDefault(0.3, number),
  curvestr: orDefault('decelerate', string),
});

/** Part of the chart that stays in place while zooming. `auto` depends on where the fingers are. */
const scalePositionCodec = oneOf(['auto', 'left', 'middle', 'right'], 'auto');
export type ScalePosition = ValueOf<typeof scalePositionCodec>;

const speedCodec: Codec<number> = {
  read: (value) => clamp(number.read(value), 1, 30),
  write: (value) => clamp(value, 1, 30),
};

export const gestureConfigCodec = record({
  supportLongPress: orDefault(true, flag),
  isInertialPan: orDefault(true, flag),
  tolerance: orDefault(toleranceConfigCodec.read({}), toleranceConfigCodec),
  loadMoreWhenNoEnoughDistance: optional(number),
  loadMoreWhenNoEnoughCandles: orDefault(6, integer),
  scalePosition: orDefault('auto', scalePositionCodec),
  scaleSpeed: orDefault(10, speedCodec),
});

export type GestureConfig = ValueOf<typeof gestureConfigCodec>;
