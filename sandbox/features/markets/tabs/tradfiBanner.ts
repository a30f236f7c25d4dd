import { DAY, HOUR } from '@/lib/dates';
import { inLanguage, type ServerText } from '../../../http/inLanguage';
import type { Call } from '../../../http/route';
import { last24Hours } from '../../../markets/dayFigures';

/** Trading hours of the US stock market, in UTC. */
const OPENING_TIME = 14.5 * HOUR;
const CLOSING_TIME = 21 * HOUR;
/** Time before the opening in which the status is `PRE_OPEN`. */
const PRE_OPEN_MS = HOUR;

export interface StockSession {
  status: 'OPEN' | 'PRE_OPEN' | 'CLOSED';
  closedReason: '' | 'WEEKEND' | 'AFTER_MARKET' | 'BEFORE_MARKET';
  nextOpenTime: number;
  nextCloseTime: number;
  /** Which prices the figures are based on: the latest, today's close or the previous close. */
  dataMode: 'LATEST' | 'TODAY_CLOSE' | 'LAST_CLOSE';
}

const isWeekend = (day: number) => [0, 6].includes(new Date(day).getUTCDay());

/**
 * Returns whether the US stock market is open, and when it opens and closes next. Ignores holidays
 * and daylight saving time.
 */
export function stockSession(now: number): StockSession {
  const today = Math.floor(now / DAY) * DAY;
  const time = now - today;
  const weekend = isWeekend(today);
  let nextTradingDay = time < OPENING_TIME ? today : today + DAY;
  while (isWeekend(nextTradingDay)) nextTradingDay += DAY;
  const isOpen = !weekend && time >= OPENING_TIME && time < CLOSING_TIME;
  const times = {
    nextOpenTime: nextTradingDay + OPENING_TIME,
    nextCloseTime: (isOpen ? today : nextTradingDay) + CLOSING_TIME,
  };
  if (isOpen) return { status: 'OPEN', closedReason: '', dataMode: 'LATEST', ...times };
  const afterMarket = !weekend && time >= CLOSING_TIME;
  return {
    status: times.nextOpenTime - now <= PRE_OPEN_MS ? 'PRE_OPEN' : 'CLOSED',
    closedReason: weekend ? 'WEEKEND' : afterMarket ? 'AFTER_MARKET' : 'BEFORE_MARKET',
    dataMode: afterMarket ? 'TODAY_CLOSE' : 'LAST_CLOSE',
    ...times,
  };
}

const STATUS_TEXTS: Record<StockSession['status'], ServerText> = {
  OPEN: { en: 'US stocks are trading', zh: '美股交易中' },
  PRE_OPEN: { en: 'US stocks open soon', zh: '美股即将开盘' },
  CLOSED: { en: 'US stocks are closed', zh: '美股已收盘' },
};

/**
 * Returns a summary of the stock market: its hours, the number of rising and falling stocks, and
 * their turnover.
 */
export function tradfiBanner(call: Call) {
  const now = call.exchange.now();
  const session = stockSession(now);
  const days = call.exchange.markets
    .all('futures')
    .filter((contract) => contract.coin.tag === 'stock')
    .map((contract) => ({ ...last24Hours(contract, now), share: contract.volumeShare }));
  /** Counts the rising (1), falling (-1) or unchanged (0) stocks. */
  const count = (sign: number) =>
    days.filter((day) => Math.sign(day.close - day.open) === sign).length;
  return {
    ...session,
    statusText: inLanguage(call, STATUS_TEXTS[session.status]),
    serverTime: now,
    dataTime: now,
    marketDate: new Date(now).toISOString().slice(0, 10),
    upCount: count(1),
    downCount: count(-1),
    flatCount: count(0),
    totalCount: days.length,
    totalVolume: days.reduce((sum, day) => sum + day.volume * day.share, 0).toFixed(2),
    totalTurnover: days.reduce((sum, day) => sum + day.turnover * day.share, 0).toFixed(2),
  };
}
