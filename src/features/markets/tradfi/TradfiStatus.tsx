/*
 * Draws the banner of the stock market as two lines: a title with a coloured dot, and the time of
 * the next opening or closing with a countdown. `TradfiStatus` reads the server's clock once a
 * second and has `marketSession` derive the phase from it, which then selects the colour and both
 * texts. Times of day and weekdays are in UTC, not in the user's time zone.
 */
import { useSyncExternalStore } from 'react';
import type { TradfiBanner } from '@/data/markets/tabs';
import { countdownParts } from '@/lib/dates';
import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';
import { useText } from '@/texts';
import { type MarketSession, marketSession, type SessionPhase } from './marketSession';

/**
 * `preOpen`, `closed` and `rest` have no entry and get the fallback `bg-n300`.
 */
const PHASE_COLOURS: Partial<Record<SessionPhase, string>> = {
  open: 'bg-rise',
  upcoming: 'bg-warning',
};

/**
 * Indexed by `getUTCDay`, where Sunday is 0, so the order has to stay.
 */
const WEEKDAYS = [
  'market_tradfiSunday',
  'market_tradfiMonday',
  'market_tradfiTuesday',
  'market_tradfiWednesday',
  'market_tradfiThursday',
  'market_tradfiFriday',
  'market_tradfiSaturday',
];

type Translate = ReturnType<typeof useText>;

/**
 * Keeps the two largest units: with 1 day, 2 hours and 30 minutes left, the minutes are dropped.
 */
function timeLeftText(t: Translate, timeLeft: number): string {
  const { days, hours, minutes } = countdownParts(timeLeft);
  if (days > 0) return t('market_tradfiDurationDaysHours', { days, hours });
  if (hours > 0) return t('market_tradfiDurationHoursMinutes', { hours, minutes });
  return t('market_tradfiDurationMinutes', { minutes });
}

/** Returns the text about the next opening or closing of the stock market. */
function outlookText(
  t: Translate,
  { phase, nextTime, timeLeft, opensOnLaterDay }: MarketSession,
  isHoliday: boolean,
): string {
  // Characters 11 to 15 of "2026-02-16T14:30:00.000Z" are "14:30".
  const time = new Date(nextTime).toISOString().slice(11, 16);
  const weekday = t(WEEKDAYS[new Date(nextTime).getUTCDay()] ?? '');
  const countdown = timeLeftText(t, timeLeft);
  if (phase === 'open') return t('market_tradfiCloseCountdown', { time, countdown });
  if (phase === 'upcoming') return t('market_tradfiOpenCountdown', { time, countdown });
  if (phase === 'rest') {
    return t(isHoliday ? 'market_tradfiHolidayOpen' : 'market_tradfiWeekendOpen', {
      weekday,
      time,
    });
  }
  // `preOpen`, and `closed` with an opening later on the same UTC day, fall through to the text
  // with the time alone.
  if (phase === 'closed' && opensOnLaterDay) return t('market_tradfiNextTradingDayOpen', { time });
  return t('market_tradfiOpen', { time });
}

function titleText(t: Translate, phase: SessionPhase, statusText: string): string {
  if (phase === 'closed' || phase === 'rest') return t('market_tradfiClosed');
  return phase === 'preOpen' ? t('market_tradfiNotOpen') : statusText;
}

/** Shows whether the stock market is open, by the exchange's clock. */
export function TradfiStatus({ banner }: { readonly banner: TradfiBanner }) {
  const t = useText();
  // The snapshot is rounded down to whole seconds because React compares snapshots to decide
  // whether to render. Raw milliseconds could differ between two reads in a row and cause needless
  // renders.
  const now = useSyncExternalStore(onEverySecond, () => Math.floor(serverNowMs() / 1000));
  const session = marketSession(banner, now * 1000);
  if (!session) return null;
  const { phase } = session;
  return (
    <div className="min-w-0 flex-1">
      <p className="flex items-center gap-1.5 font-bold text-14">
        <span className={`size-2 shrink-0 rounded-full ${PHASE_COLOURS[phase] ?? 'bg-n300'}`} />
        <span className="line-clamp-2">{titleText(t, phase, banner.statusText)}</span>
      </p>
      <p className="mt-0.5 line-clamp-2 ps-3.5 text-12 text-tertiary tabular-nums">
        {outlookText(t, session, banner.closedReason === 'HOLIDAY')}
      </p>
    </div>
  );
}
