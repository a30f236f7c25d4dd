import { DAY, HOUR } from '@/lib/dates';
import type { Exchange } from '../../Exchange';
import { inLanguage } from '../../http/inLanguage';
import { readPage } from '../../http/readPage';
import type { Call } from '../../http/route';
import { defineExchangeState } from '../state';

const TITLES = [
  { en: 'Futures trading competition', zh: '合约交易大赛' },
  { en: 'Virtual trading competition', zh: '模拟交易大赛' },
  { en: 'Merchant week', zh: '商户活动周' },
];
const ACTIVITY_TYPES = [
  'contract_trading_competition',
  'virtual_trading_competition',
  'merchant_activity',
];
const ACTIVITY_COUNT = 24;
const STATUS = { upcoming: 1, running: 2 };

/**
 * Hour of the first request. All times are relative to it, so that they are the same in every
 * response.
 */
const referenceTimeOf = defineExchangeState('activities', (exchange) => ({
  time: Math.floor(exchange.now() / HOUR) * HOUR,
}));

/** Returns the running and the future activities. */
function currentActivities(exchange: Exchange) {
  const { time } = referenceTimeOf(exchange);
  const now = exchange.now();
  return Array.from({ length: ACTIVITY_COUNT }, (_, index) => {
    const activityStartTime = time + (index % 3 === 2 ? index * 6 * HOUR : -DAY);
    const { en, zh } = TITLES[index % TITLES.length] ?? { en: '', zh: '' };
    return {
      id: 500 + index,
      acId: String(7000 + index),
      activityType: ACTIVITY_TYPES[index % ACTIVITY_TYPES.length],
      acImage: '',
      acBanner: '',
      title: { en: `${en} ${index + 1}`, zh: `${zh} ${index + 1}` },
      activityStartTime,
      activityEndTime: activityStartTime + (3 + index) * DAY,
      signupStartTime: time - 2 * DAY,
      signupEndTime: activityStartTime + DAY,
      acZone: 'futures',
      status: activityStartTime > now ? STATUS.upcoming : STATUS.running,
    };
  }).filter(({ activityEndTime }) => activityEndTime > now);
}

export const findActivity = (exchange: Exchange, acId: string) =>
  currentActivities(exchange).find((activity) => activity.acId === acId);

export function activityPage(call: Call) {
  const { exchange, body } = call;
  const page = readPage(body, { numberField: 'currentPage', defaultSize: 20, hasPageInfo: true });
  const all = currentActivities(exchange);
  return {
    items: page
      .of(all)
      .map((activity) => ({ ...activity, title: inLanguage(call, activity.title) })),
    currentPage: page.number,
    pageSize: page.size,
    totalNum: all.length,
    totalPage: page.pageCountOf(all),
  };
}
