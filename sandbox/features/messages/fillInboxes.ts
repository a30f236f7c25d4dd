import { HOUR } from '@/lib/dates';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { addInboxMessage, type MESSAGE_TYPES } from './messages';

type Kind = keyof typeof MESSAGE_TYPES;

/**
 * Messages that the demo accounts start with, oldest first. Messages older than a day are marked as
 * read.
 */
const INITIAL_MESSAGES: readonly (readonly [Kind, hoursAgo: number, ServerText])[] = [
  [
    'system',
    400,
    {
      en: '<p>Welcome to Tembix. <a href="tembix://safe_set">Protect your account</a> before you deposit.</p>',
      zh: '<p>欢迎来到 Tembix。充值前请先<a href="tembix://safe_set">完善账户安全设置</a>。</p>',
    },
  ],
  [
    'news',
    70,
    {
      en: '<p>The spring trading cup has begun. Trade futures for 1,000 USDT and share a pool of 50,000 USDT. <a href="https://example.com/cup">The rules</a></p>',
      zh: '<p>春季交易大赛已开启，合约交易满 1,000 USDT 即可瓜分 50,000 USDT 奖池。<a href="https://example.com/cup">查看规则</a></p>',
    },
  ],
  [
    'system',
    20,
    {
      en: `<p style="color: #333"><b>Changed margin tiers</b></p><p style="color: #333">The tiers of BTCUSDT, ETHUSDT and SOLUSDT change on Thursday at 08:00 (UTC).</p>
<ul><li>Positions of up to 50 BTC keep their leverage</li><li>Above that the maintenance margin rises from 1% to 1.5%</li><li>Open orders stay as they are</li></ul>
<p>Please check your positions before. More in the <a href="main/futures?symbol=BTCUSDT">futures market</a>.</p>`,
      zh: `<p style="color: #333"><b>保证金阶梯调整</b></p><p style="color: #333">BTCUSDT、ETHUSDT、SOLUSDT 永续合约的保证金阶梯将于周四 16:00 调整。</p>
<ul><li>50 BTC 以内的仓位杠杆不变</li><li>超出部分维持保证金率由 1% 提高至 1.5%</li><li>已有委托不受影响</li></ul>
<p>请提前检查您的仓位，详情请见<a href="main/futures?symbol=BTCUSDT">合约市场</a>。</p>`,
    },
  ],
  [
    'news',
    3,
    {
      en: '<p>New in the activity centre: <a href="activityCenter">see what is on</a>.</p>',
      zh: '<p>活动中心上新啦，<a href="activityCenter">立即查看</a>。</p>',
    },
  ],
];

/** Adds the initial messages to the inboxes of the demo accounts. */
export function addInitialMessages(exchange: Exchange) {
  for (const account of exchange.accounts.all()) {
    for (const [kind, hoursAgo, content] of INITIAL_MESSAGES) {
      const time = exchange.now() - hoursAgo * HOUR;
      addInboxMessage(exchange, account, kind, content, { time, isRead: hoursAgo > 24 });
    }
  }
}

const MESSAGES_PER_TAB = 75;

/** Adds three pages of messages to each tab of every inbox. */
export function fillInboxes(exchange: Exchange) {
  for (const account of exchange.accounts.all()) {
    for (const kind of ['system', 'funds', 'news'] as const) {
      for (let number = MESSAGES_PER_TAB; number > 0; number--) {
        const content = {
          en: `<p>Message ${number}: your weekly summary is ready.</p>`,
          zh: `<p>第 ${number} 条消息：您的每周账单已生成。</p>`,
        };
        const time = exchange.now() - number * HOUR;
        addInboxMessage(exchange, account, kind, content, { time, isRead: number > 5 });
      }
    }
  }
}
