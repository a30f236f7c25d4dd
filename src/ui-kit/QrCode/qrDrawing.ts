import { encode } from 'uqr';

/** Width of the three corner marks, in modules. They are drawn as rings instead of dots. */
const MARK_WIDTH = 7;
/** Width of the empty area for the picture in the middle, as a fraction of the code's width. */
const CLEARED_WIDTH = 0.22;

export interface QrDrawing {
  /** Width of the code, in modules. */
  readonly size: number;
  /** SVG path with one line of zero length per dot. Needs round line ends to be visible. */
  readonly dots: string;
  /** Centre of each corner mark. */
  readonly marks: readonly (readonly [x: number, y: number])[];
}

export function qrDrawing(text: string): QrDrawing {
  // Highest error correction, because the picture covers a part of the code.
  const { size, data } = encode(text, { ecc: 'H', border: 0 });
  const isMark = (x: number, y: number) =>
    (x < MARK_WIDTH && (y < MARK_WIDTH || y >= size - MARK_WIDTH)) ||
    (x >= size - MARK_WIDTH && y < MARK_WIDTH);
  const isCleared = (x: number, y: number) =>
    Math.max(Math.abs(x + 0.5 - size / 2), Math.abs(y + 0.5 - size / 2)) <
    (size * CLEARED_WIDTH) / 2;
  const dots = data.flatMap((row, y) =>
    row.map((isDark, x) =>
      isDark && !isMark(x, y) && !isCleared(x, y) ? `M${x + 0.5} ${y + 0.5}h0` : '',
    ),
  );
  const [near, far] = [MARK_WIDTH / 2, size - MARK_WIDTH / 2];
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
