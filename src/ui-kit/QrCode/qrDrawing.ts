import { encode } from 'uqr';

/** The three marks in the corners are drawn as rings. */
const MARK = 7;
/** The part of the code that the picture in its middle may cover. */
const CLEARED = 0.22;

export interface QrDrawing {
  /** In modules. */
  readonly size: number;
  /** A path of dots, to be stroked with round ends. */
  readonly dots: string;
  /** The middle of each corner mark. */
  readonly marks: readonly (readonly [x: number, y: number])[];
}

export function qrDrawing(text: string): QrDrawing {
  // The highest correction, because the picture covers a part of the code.
  const { size, data } = encode(text, { ecc: 'H', border: 0 });
  const isMark = (x: number, y: number) =>
    (x < MARK && (y < MARK || y >= size - MARK)) || (x >= size - MARK && y < MARK);
  const isCleared = (x: number, y: number) =>
    Math.max(Math.abs(x + 0.5 - size / 2), Math.abs(y + 0.5 - size / 2)) < (size * CLEARED) / 2;
  const dots = data.flatMap((row, y) =>
    row.map((isDark, x) =>
      isDark && !isMark(x, y) && !isCleared(x, y) ? `M${x + 0.5} ${y + 0.5}h0` : '',
    ),
  );
  const [near, far] = [MARK / 2, size - MARK / 2];
  return {
    size,
    dots: dots.join(''),
    marks: [
      [near, near],
      [far, near],
      [near, far],
    ],
  };
}
