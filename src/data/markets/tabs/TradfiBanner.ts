import { ReadError, type Reader, record, wholeNumber } from '@/lib/read';
import { plainText, upperCaseCode } from './readers';

const WITHOUT_ZONE = /T[\d:.]+$/;

/** Largest timestamp that a `Date` can hold. */
const MAX_TIMESTAMP = 8.64e15;

/**
 * Reads milliseconds as a number or text, or a date with time, which is in UTC if it has no offset.
 * Throws if the time is out of range, so that the banner isn't shown.
 */
const readTime: Reader<number | null> = (value) => {
  const text = plainText(value).trim().replace(' ', 'T');
  const isNumber = /^-?\d+(\.\d+)?$/.test(text);
  const milliseconds = isNumber
    ? Math.trunc(Number(text))
    : Date.parse(WITHOUT_ZONE.test(text) ? `${text}Z` : text);
  if (Math.abs(milliseconds) > MAX_TIMESTAMP) throw new ReadError('a time', value);
  return Number.isNaN(milliseconds) ? null : milliseconds;
};

export const readTradfiBanner = record({
  /** "OPEN", "PRE_OPEN" or "CLOSED". */
  status: upperCaseCode,
  statusText: plainText,
  closedReason: upperCaseCode,
  nextOpenTime: readTime,
  nextCloseTime: readTime,
  dataTime: readTime,
  /** "LATEST", "TODAY_CLOSE" or "LAST_CLOSE". */
  dataMode: upperCaseCode,
  upCount: wholeNumber,
  downCount: wholeNumber,
  totalTurnover: plainText,
});

/** State of the stock market. Times are in milliseconds, or null if unknown. */
export type TradfiBanner = ReturnType<typeof readTradfiBanner>;
