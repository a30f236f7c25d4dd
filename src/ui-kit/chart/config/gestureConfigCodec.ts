import { clamp } from '../units';
import type { ValueOf } from './codec';
import { type Codec, flag, name, oneOf, optional, orDefault, real, record, whole } from './codec';

/** How far and how long the chart keeps scrolling after a fling. */
const toleranceConfig = record({
  maxDuration: orDefault(1000, whole),
  distanceFactor: orDefault(0.3, real),
  curvestr: orDefault('decelerate', name),
});

/** Part of the chart that stays in place while zooming. `auto` depends on where the fingers are. */
const scalePosition = oneOf(['auto', 'left', 'middle', 'right'], 'auto');
export type ScalePosition = ValueOf<typeof scalePosition>;

const speed: Codec<number> = {
  read: (value) => clamp(real.read(value), 1, 30),
  write: (value) => clamp(value, 1, 30),
};

export const gestureConfigCodec = record({
  supportLongPress: orDefault(true, flag),
  isInertialPan: orDefault(true, flag),
  tolerance: orDefault(toleranceConfig.read({}), toleranceConfig),
  loadMoreWhenNoEnoughDistance: optional(real),
  loadMoreWhenNoEnoughCandles: orDefault(6, whole),
  scalePosition: orDefault('auto', scalePosition),
  scaleSpeed: orDefault(10, speed),
});

export type GestureConfig = ValueOf<typeof gestureConfigCodec>;
