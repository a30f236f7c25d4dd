export interface SliderScale {
  readonly min: number;
  readonly max: number;
  /** Where taps end and drags halt. */
  readonly stops: readonly number[];
}

/** Between two stops the upper one is taken; without any, the nearest whole value. */
export const tappedValue = ({ stops }: SliderScale, position: number): number =>
  stops.reduce(
    (nearest, stop) => (Math.abs(stop - position) <= Math.abs(nearest - position) ? stop : nearest),
    stops[0] ?? Math.round(position),
  );

/**
 * A stop holds the finger for 2 % of the track to each side, and the next 2 % catch up, so that the
 * values beside a stop can be chosen too.
 */
export function draggedValue(scale: SliderScale, position: number): number {
  const hold = (scale.max - scale.min) * 0.02;
  const stop = tappedValue(scale, position);
  const away = position - stop;
  if (Math.abs(away) >= 2 * hold) return Math.round(position);
  return Math.round(stop + Math.sign(away) * Math.max(0, Math.abs(away) - hold) * 2);
}
