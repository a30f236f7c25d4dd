import type { TradfiBanner } from '@/data/markets/tabs';

const PRE_OPEN_SECONDS = 16_200;
const WEEKEND = [0, 6];

export type SessionPhase = 'open' | 'upcoming' | 'preOpen' | 'closed' | 'rest';

/** Where the stock market stands in its day. */
export interface MarketSession {
  readonly phase: SessionPhase;
  /** The next closing while it is open, else the next opening; in milliseconds. */
  readonly nextTime: number;
  readonly timeLeft: number;
  /** The opening is not today, by UTC. */
  readonly opensLater: boolean;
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

/** Null where the exchange doesn't say enough. */
export function marketSession(banner: TradfiBanner, now: number): MarketSession | null {
  const nextTime = banner.status === 'OPEN' ? banner.nextCloseTime : banner.nextOpenTime;
  if (nextTime === null || banner.statusText === '') return null;
  const timeLeft = nextTime - now;
  const phase = phaseOf(banner, now, timeLeft);
  return phase && { phase, nextTime, timeLeft, opensLater: dayOf(nextTime) > dayOf(now) };
}
