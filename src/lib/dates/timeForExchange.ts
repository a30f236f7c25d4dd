import { zeroPaddedText } from '../text/zeroPaddedText';

const twoDigits = (part: number) => zeroPaddedText(part, 2);

/** Formats a local date for requests: "2026-05-20", regardless of the app's language. */
export const dayForExchange = (date: Date): string =>
  `${zeroPaddedText(date.getFullYear(), 4)}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;

/** Formats a local time for requests: "2026-05-20 08:30:00", regardless of the app's language. */
export const timeForExchange = (date: Date): string =>
  `${dayForExchange(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}:${twoDigits(date.getSeconds())}`;
