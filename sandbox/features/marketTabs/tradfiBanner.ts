import { inLanguage, type ServerText } from '../../http/inLanguage';
import type { Call } from '../../http/route';
import { lastDay } from '../../markets/dayFigures';
import { type StockSession, stockSession } from './stockSession';

const STATUS_TEXTS: Record<StockSession['status'], ServerText> = {
  OPEN: { en: 'US stocks are trading', zh: '美股交易中' },
  PRE_OPEN: { en: 'US stocks open soon', zh: '美股即将开盘' },
  CLOSED: { en: 'US stocks are closed', zh: '美股已收盘' },
};

/** How the stocks stand as a whole. */
export function tradfiBanner(call: Call) {
  const now = call.exchange.now();
  const session = stockSession(now);
  const days = call.exchange.markets
    .all('futures')
    .filter((contract) => contract.coin.tag === 'stock')
    .map((contract) => ({ ...lastDay(contract, now), share: contract.share }));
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
