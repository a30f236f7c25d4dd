import { zeroPaddedText } from '../text/zeroPaddedText';

const two = (part: number) => zeroPaddedText(part, 2);

/** The day of a local date as requests name it, in every language: "2026-05-20". */
export const dayForExchange = (date: Date): string =>
  `${zeroPaddedText(date.getFullYear(), 4)}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;

/** A local time as requests name it, in every language: "2026-05-20 08:30:00". */
export const timeForExchange = (date: Date): string =>
  `${dayForExchange(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;
