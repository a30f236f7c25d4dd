import type { TradfiBanner } from '@/data/markets/tabs';

/** Length of the phase `preOpen`: 4.5 hours. */
const PRE_OPEN_SECONDS = 16_200;
const WEEKEND = [0, 6];

/**
 * `upcoming`: the exchange has announced the opening, by the status "PRE_OPEN". `preOpen`: the
 * opening isn't announced yet, but is within `PRE_OPEN_SECONDS`. `closed`: after trading, or at
 * night. `rest`: on a weekend or a holiday.
 */
export type SessionPhase = 'open' | 'upcoming' | 'preOpen' | 'closed' | 'rest';

/** Current phase of the stock market. */
export interface MarketSession {
  readonly phase: SessionPhase;
  /** Next closing if the market is open, otherwise the next opening. In milliseconds. */
  readonly nextTime: number;
  readonly timeLeft: number;
  /** Whether the next opening is on a later day, in UTC. */
  readonly opensOnLaterDay: boolean;
}

const dayOf = (time: number) => new Date(time).toISOString().slice(0, 10);

function phaseOf(
  { status, closedReason }: TradfiBanner,
  now: number,
  timeLeft: number,
): SessionPhase | null {
  if (status === 'OPEN') return 'open';
  if (status === 'PRE_OPEN') return 'upcoming';
  if (status !== 'CLOSED') return null;
  if (closedReason === 'HOLIDAY' || closedReason === 'WEEKEND') return 'rest';
  if (WEEKEND.includes(new Date(now).getUTCDay())) return 'rest';
  if (closedReason === 'AFTER_MARKET') return 'closed';
  if (closedReason !== 'BEFORE_MARKET') return null;
  return timeLeft <= PRE_OPEN_SECONDS * 1000 ? 'preOpen' : 'closed';
}

/** Returns null if the exchange sends too little data. */
export function marketSession(banner: TradfiBanner, now: number): MarketSession | null {
  const nextTime = banner.status === 'OPEN' ? banner.nextCloseTime : banner.nextOpenTime;
  if (nextTime === null || banner.statusText === '') return null;
  const timeLeft = nextTime - now;
  const phase = phaseOf(banner, now, timeLeft);
  return phase && { phase, nextTime, timeLeft, opensOnLaterDay: dayOf(nextTime) > dayOf(now) };
}
