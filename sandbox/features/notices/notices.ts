import { DAY, HOUR } from '@/lib/dates';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { readPage } from '../../http/readPage';
import { type Call, get, type Route } from '../../http/route';
import { COINS } from '../../markets/coins';
import { defineExchangeState } from '../state';

export interface Notice {
  readonly id: number;
  /** Milliseconds between the publication and the start of the exchange. */
  readonly age: number;
  readonly title: ServerText;
  /** HTML. */
  readonly content: ServerText;
}

const NEWS: readonly Notice[] = [
  {
    id: 31,
    age: 3 * HOUR,
    title: { en: 'SOL network upgrade', zh: 'SOL 网络升级公告' },
    content: {
      en: '<p style="color:#111">Deposits and withdrawals of <b>SOL</b> pause on Friday from 08:00 to 10:00 (UTC).</p><ul><li>Trading goes on</li><li>Your assets are safe</li></ul>',
      zh: '<p style="color:#111"><b>SOL</b> 充提将于周五 08:00 至 10:00（UTC）暂停。</p><ul><li>交易不受影响</li><li>资产安全无虞</li></ul>',
    },
  },
  {
    id: 32,
    age: DAY,
    title: { en: 'Zero fees for new pairs', zh: '新币对零手续费' },
    content: {
      en: '<p>Trade the pairs listed this month without fees until the 30th. <a href="tembix://main/spot">Trade now</a></p>',
      zh: '<p>本月新上线币对，30 日前交易免手续费。<a href="tembix://main/spot">立即交易</a></p>',
    },
  },
  {
    id: 33,
    age: 2 * DAY,
    title: {
      en: 'Futures: funding rates are settled every eight hours from next week on',
      zh: '关于调整合约资金费率结算周期为每八小时的公告',
    },
    content: {
      en: '<h3>What changes</h3><p>Funding is settled at 00:00, 08:00 and 16:00 (UTC).</p><p>Open positions need no action.</p>',
      zh: '<h3>调整内容</h3><p>资金费率将于每日 00:00、08:00、16:00（UTC）结算。</p><p>现有仓位无需操作。</p>',
    },
  },
];

const WEEK = 7 * DAY;

/** One notice for the listing of each coin, newest first. */
const LISTINGS = COINS.toReversed().map(
  ({ showName: name, fullName }, index): Notice => ({
    id: 100 + index,
    age: (index + 1) * WEEK,
    title: { en: `${name} is now listed`, zh: `${name} 现已上线` },
    content: {
      en: `<p>${fullName} (${name}) can now be traded against USDT. Deposits are open.</p>`,
      zh: `<p>${fullName}（${name}）现已开放 USDT 交易对，充值通道已开启。</p>`,
    },
  }),
);

export const NOTICES: readonly Notice[] = [...NEWS, ...LISTINGS];

const exchangeStartTime = defineExchangeState('notices', ({ now }) => now());

/**
 * Returns the publication time. It must not change while the exchange runs: otherwise the app shows
 * the notice again as a new one.
 */
export const noticeTime = ({ exchange }: Call, { age }: Notice) =>
  exchangeStartTime(exchange) - age;

export const noticeRecord = (call: Call, notice: Notice) => ({
  id: notice.id,
  mtime: noticeTime(call, notice),
  title: inLanguage(call, notice.title),
  content: inLanguage(call, notice.content),
});

function noticePage(call: Call) {
  const page = readPage(call.query, { numberField: 'current' });
  return {
    records: page.of(NOTICES).map((notice) => noticeRecord(call, notice)),
    total: NOTICES.length,
    current: page.number,
    size: page.size,
  };
}

export const noticeRoutes: readonly Route[] = [
  get('/operations/api/notice/config/list', noticePage),
  get('/operations/api/notice/:id', (call) =>
    NOTICES.filter(({ id }) => String(id) === call.params.id).map((notice) =>
      noticeRecord(call, notice),
    ),
  ),
];
