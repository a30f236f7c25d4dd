import type { Value } from '../units';
import type { FollowPrice, Line } from './closingLines';

/** How many boxes, or lines, the price has to go back to turn the chart. */
const TURN = 3;
/** Of a box: what is lost when prices are counted in them. */
const NOISE = 1e-6;

const boxesBelow = (price: Value, size: Value) => Math.floor(price / size + NOISE);
const boxesAbove = (price: Value, size: Value) => Math.ceil(price / size - NOISE);

const topOf = ({ close, open }: Line) => Math.max(open, close);
const bottomOf = ({ close, open }: Line) => Math.min(open, close);

/** Bricks of one size: a new one as soon as the price has left the last one by as much. */
export const followBricks: FollowPrice = (lines, price, { size, start }) => {
  const last = lines.at(-1);
  const first = Math.round(start / size);
  let top = last ? Math.round(topOf(last) / size) : first;
  let bottom = last ? Math.round(bottomOf(last) / size) : first;
  const [reachedTop, reachedBottom] = [boxesBelow(price, size), boxesAbove(price, size)];
  for (; top < reachedTop; top++) lines.push({ open: top * size, close: (top + 1) * size });
  for (; bottom > reachedBottom; bottom--)
    lines.push({ open: bottom * size, close: (bottom - 1) * size });
};

/** A line for each new high or low; the last three lines have to be broken to turn. */
export const followBreaks: FollowPrice = (lines, price, { start }) => {
  const last = lines.at(-1);
  if (!last) {
    if (price !== start) lines.push({ open: start, close: price });
    return;
  }
  const recent = lines.slice(-TURN);
  const isUp = last.close > last.open;
  const goesOn = isUp ? price > last.close : price < last.close;
  const turns = isUp
    ? price < Math.min(...recent.map(bottomOf))
    : price > Math.max(...recent.map(topOf));
  if (goesOn) lines.push({ open: last.close, close: price });
  else if (turns) lines.push({ open: last.open, close: price });
};

/** One line as long as the price goes on; it turns when the price has come back by `size`. */
export const followTurns: FollowPrice = (lines, price, { size, start }) => {
  const last = lines.at(-1);
  if (!last) {
    if (Math.abs(price - start) >= size * (1 - NOISE)) lines.push({ open: start, close: price });
    return;
  }
  const direction = Math.sign(last.close - last.open);
  const ahead = (price - last.close) * direction;
  if (ahead > 0) lines[lines.length - 1] = { open: last.open, close: price };
  else if (-ahead >= size * (1 - NOISE)) lines.push({ open: last.close, close: price });
};

/** Columns of boxes, which stand for the multiples of `size` that the price has reached. */
export const followBoxes: FollowPrice = (lines, price, { size, start }) => {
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
    else if (reachedBottom <= close - TURN) lines.push(column(close - 1, reachedBottom));
  } else if (reachedBottom < close) lines[lines.length - 1] = column(open, reachedBottom);
  else if (reachedTop >= close + TURN) lines.push(column(close + 1, reachedTop));
};
