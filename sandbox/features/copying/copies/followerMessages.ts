import type { ServerText } from '../../../http/inLanguage';
import type { TradeListener } from '../../futures/FuturesAccount';
import { OrderKind } from '../../futures/orders/FuturesOrder';
import { addInboxMessage } from '../../messages/messages';
import type { Copy } from './Copy';

/**
 * Sends the follower a message in the app. Trades are copied automatically, so the user wouldn't
 * notice otherwise.
 */
export function notifyFollower({ leader, follower }: Copy, { en, zh }: ServerText) {
  const name = leader.profile.nickName.replace(/[&<>]/g, '');
  addInboxMessage(leader.exchange, follower, 'funds', {
    en: `<p>Your copy of ${name}: ${en}</p>`,
    zh: `<p>您对 ${name} 的跟单：${zh}</p>`,
  });
}

export const notifyPositionClosed = (copy: Copy, symbol: string, reason: ServerText) =>
  notifyFollower(copy, {
    en: `${symbol} was closed by ${reason.en}.`,
    zh: `${symbol} 仓位已因${reason.zh}平仓。`,
  });

/** Notifies the follower when a position of the copy is liquidated. */
export const liquidationNotifier = (copy: Copy): TradeListener => ({
  orderBegins() {},
  opened() {},
  leverageChanged() {},
  closed({ contract }, { order }) {
    if (order.kind !== OrderKind.liquidation) return;
    notifyPositionClosed(copy, contract.symbol, { en: 'a liquidation', zh: '强制平仓' });
  },
});
