import { DAY, HOUR } from '../../markets/PricePath';

const OPENS = 14.5 * HOUR;
const CLOSES = 21 * HOUR;
const ANNOUNCED = HOUR;

export interface StockSession {
  status: 'OPEN' | 'PRE_OPEN' | 'CLOSED';
  closedReason: '' | 'WEEKEND' | 'AFTER_MARKET' | 'BEFORE_MARKET';
  nextOpenTime: number;
  nextCloseTime: number;
  /** When the figures of the market are from. */
  dataMode: 'LATEST' | 'TODAY_CLOSE' | 'LAST_CLOSE';
}

const isWeekend = (day: number) => [0, 6].includes(new Date(day).getUTCDay());

/** The stock market's hours, in UTC and without holidays. */
export function stockSession(now: number): StockSession {
  const today = Math.floor(now / DAY) * DAY;
  const time = now - today;
  const weekend = isWeekend(today);
  let next = time < OPENS ? today : today + DAY;
  while (isWeekend(next)) next += DAY;
  const isOpen = !weekend && time >= OPENS && time < CLOSES;
  const times = {
    nextOpenTime: next + OPENS,
    nextCloseTime: (isOpen ? today : next) + CLOSES,
  };
  if (isOpen) return { status: 'OPEN', closedReason: '', dataMode: 'LATEST', ...times };
  const afterMarket = !weekend && time >= CLOSES;
  return {
    status: times.nextOpenTime - now <= ANNOUNCED ? 'PRE_OPEN' : 'CLOSED',
    closedReason: weekend ? 'WEEKEND' : afterMarket ? 'AFTER_MARKET' : 'BEFORE_MARKET',
    dataMode: afterMarket ? 'TODAY_CLOSE' : 'LAST_CLOSE',
    ...times,
  };
}
