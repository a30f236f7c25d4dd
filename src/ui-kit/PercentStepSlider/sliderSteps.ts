export interface SliderScale {
  readonly min: number;
  readonly max: number;
  readonly marks: readonly number[];
}

/** The start counts as a mark too. Between two of them the upper one is taken. */
export const nearestMark = ({ min, marks }: SliderScale, position: number): number =>
  marks.reduce(
    (nearest, mark) => (Math.abs(mark - position) <= Math.abs(nearest - position) ? mark : nearest),
    min,
  );

/**
 * The whole value under a finger. A mark holds it for 2 % of the track to each side, and the next
 * 2 % catch up, so that the values beside a mark can be chosen too.
 */
export function draggedValue(scale: SliderScale, position: number): number {
  const hold = (scale.max - scale.min) * 0.02;
  const mark = nearestMark(scale, position);
  const away = position - mark;
  if (Math.abs(away) >= 2 * hold) return Math.round(position);
  return Math.round(mark + Math.sign(away) * Math.max(0, Math.abs(away) - hold) * 2);
}
