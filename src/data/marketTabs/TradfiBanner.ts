import { type Reader, record } from '@/lib/read';
import { code, plainText, wholeNumber } from './lenientReaders';

/** How the stock market stands; times are in milliseconds, or null. */
export interface TradfiBanner {
  /** "OPEN", "PRE_OPEN" or "CLOSED" */
  readonly status: string;
  readonly statusText: string;
  readonly closedReason: string;
  readonly nextOpenTime: number | null;
  readonly nextCloseTime: number | null;
  readonly dataTime: number | null;
  /** "LATEST", "TODAY_CLOSE" or "LAST_CLOSE" */
  readonly dataMode: string;
  readonly upCount: number;
  readonly downCount: number;
  readonly totalTurnover: string;
}

const WITHOUT_ZONE = /T[\d:.]+$/;

/** Milliseconds as a number or as text, or a date and time, which is in UTC unless it says otherwise. */
const time: Reader<number | null> = (value) => {
  const text = plainText(value).trim().replace(' ', 'T');
  const isNumber = /^-?\d+(\.\d+)?$/.test(text);
  const milliseconds = isNumber
    ? Math.trunc(Number(text))
    : Date.parse(WITHOUT_ZONE.test(text) ? `${text}Z` : text);
  return Number.isNaN(milliseconds) ? null : milliseconds;
};

export const readTradfiBanner = record<TradfiBanner>({
  status: code,
  statusText: plainText,
  closedReason: code,
  nextOpenTime: time,
  nextCloseTime: time,
  dataTime: time,
  dataMode: code,
  upCount: wholeNumber,
  downCount: wholeNumber,
  totalTurnover: plainText,
});
