export interface SliderScale {
  readonly min: number;
  readonly max: number;
  /** Values that taps select and drags snap to. */
  readonly stops: readonly number[];
}

/**
 * Returns the stop that is nearest to `position`, a value between `min` and `max`. If two are
 * equally near, returns the higher one. Without stops, returns the nearest whole value.
 */
export const tappedValue = ({ stops }: SliderScale, position: number): number =>
  stops.reduce(
    (nearest, stop) => (Math.abs(stop - position) <= Math.abs(nearest - position) ? stop : nearest),
    stops[0] ?? Math.round(position),
  );

/**
 * Returns the value for a dragged position. Up to 2 % of the track away from a stop, this is the
 * stop itself. Over the next 2 %, the value catches up with the finger, so that the values beside a
 * stop can be selected, too.
 */
export function draggedValue(scale: SliderScale, position: number): number {
  const snapDistance = (scale.max - scale.min) * 0.02;
  const stop = tappedValue(scale, position);
  const distance = position - stop;
  if (Math.abs(distance) >= 2 * snapDistance) return Math.round(position);
  return Math.round(
    stop + Math.sign(distance) * Math.max(0, Math.abs(distance) - snapDistance) * 2,
  );
}
