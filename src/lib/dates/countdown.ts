import { zeroPaddedText } from '../text/zeroPaddedText';

export interface CountdownParts {
  readonly days: number;
  readonly hours: number;
  readonly minutes: number;
  readonly seconds: number;
}

/** Splits the remaining time into whole units. All are 0 once the time has passed. */
export function countdownParts(millisecondsLeft: number): CountdownParts {
  const seconds = Math.max(0, Math.floor(millisecondsLeft / 1000));
  return {
    days: Math.floor(seconds / 86_400),
    hours: Math.floor(seconds / 3600) % 24,
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
  };
}

/** Formats the remaining time as HH:MM:SS, with more than 24 hours if necessary. */
export function formatCountdownHms(millisecondsLeft: number): string {
  const { days, hours, minutes, seconds } = countdownParts(millisecondsLeft);
  return [days * 24 + hours, minutes, seconds].map((part) => zeroPaddedText(part, 2)).join(':');
}
