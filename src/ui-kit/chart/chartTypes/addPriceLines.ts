import type { Value } from '../units';
import type { AddPriceLines, PriceLine } from './closingPriceLines';

/** How many boxes or lines the price has to go back before the direction changes. */
const REVERSAL = 3;
/** Tolerance for rounding errors, as a fraction of a box. */
const TOLERANCE = 1e-6;

const boxesBelow = (price: Value, size: Value) => Math.floor(price / size + TOLERANCE);
const boxesAbove = (price: Value, size: Value) => Math.ceil(price / size - TOLERANCE);

const topOf = ({ close, open }: PriceLine) => Math.max(open, close);
const bottomOf = ({ close, open }: PriceLine) => Math.min(open, close);

/**
 * Adds Renko bricks: a new one whenever the price has moved a full brick above or below the last
 * one.
 */
export const addRenkoBricks: AddPriceLines = (lines, price, { size, start }) => {
  const last = lines.at(-1);
  const first = Math.round(start / size);
  let top = last ? Math.round(topOf(last) / size) : first;
  let bottom = last ? Math.round(bottomOf(last) / size) : first;
  const [reachedTop, reachedBottom] = [boxesBelow(price, size), boxesAbove(price, size)];
  for (; top < reachedTop; top++) lines.push({ open: top * size, close: (top + 1) * size });
  for (; bottom > reachedBottom; bottom--)
    lines.push({ open: bottom * size, close: (bottom - 1) * size });
};

/**
 * Adds the lines of a line-break chart: one for each new high or low. The direction changes when
 * the price breaks through the last three lines.
 */
export const addLineBreakLines: AddPriceLines = (lines, price, { start }) => {
  const last = lines.at(-1);
  if (!last) {
    if (price !== start) lines.push({ open: start, close: price });
    return;
  }
  const recent = lines.slice(-REVERSAL);
  const isUp = last.close > last.open;
  const continues = isUp ? price > last.close : price < last.close;
  const reverses = isUp
    ? price < Math.min(...recent.map(bottomOf))
    : price > Math.max(...recent.map(topOf));
  if (continues) lines.push({ open: last.close, close: price });
  else if (reverses) lines.push({ open: last.open, close: price });
};

/**
 * Adds Kagi lines: the last line grows while the price moves in its direction. A new line starts
 * when the price has come back by `size`.
 */
export const addKagiLines: AddPriceLines = (lines, price, { size, start }) => {
  const last = lines.at(-1);
  if (!last) {
    if (Math.abs(price - start) >= size * (1 - TOLERANCE))
      lines.push({ open: start, close: price });
    return;
  }
  const direction = Math.sign(last.close - last.open);
  const ahead = (price - last.close) * direction;
  if (ahead > 0) lines[lines.length - 1] = { open: last.open, close: price };
  else if (-ahead >= size * (1 - TOLERANCE)) lines.push({ open: last.close, close: price });
};

/**
 * Adds the columns of a point-and-figure chart. Their boxes are the multiples of `size` that the
 * price has reached.
 */
export const addPointFigureColumns: AddPriceLines = (lines, price, { size, start }) => {
  const last = lines.at(-1);
  const [reachedTop, reachedBottom] = [boxesBelow(price, size), boxesAbove(price, size)];
  const column = (open: number, close: number) => ({ open: open * size, close: close * size });
  if (!last) {
    const first = Math.round(start / size);
    if (reachedTop > first) lines.push(column(first, reachedTop));
    else if (reachedBottom < first) lines.push(column(first, reachedBottom));
    return;
  }
  const [open, close] = [last.open, last.close].map((level) => Math.round(level / size)) as [
    number,
    number,
  ];
  if (close > open) {
    if (reachedTop > close) lines[lines.length - 1] = column(open, reachedTop);
    else if (reachedBottom <= close - REVERSAL) lines.push(column(close - 1, reachedBottom));
  } else if (reachedBottom < close) lines[lines.length - 1] = column(open, reachedBottom);
  else if (reachedTop >= close + REVERSAL) lines.push(column(close + 1, reachedTop));
};
