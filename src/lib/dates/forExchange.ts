import { zeroPaddedText } from '../text/zeroPaddedText';

const two = (part: number) => zeroPaddedText(part, 2);

/** Formats a local date for requests, in every language as "2026-05-20". */
export const dayForExchange = (date: Date): string =>
  `${zeroPaddedText(date.getFullYear(), 4)}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;

/** Formats a local time for requests, in every language as "2026-05-20 08:30:00". */
export const timeForExchange = (date: Date): string =>
  `${dayForExchange(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;
