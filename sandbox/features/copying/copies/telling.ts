/*
 * Writes messages to the follower of a copy: `tellFollower` wraps a text in a paragraph with the
 * trader's name, and the other functions supply the text for closed positions.
 */
import type { ServerText } from '../../../http/inLanguage';
import type { Companion } from '../../futures/Desk';
import { OrderKind } from '../../futures/orders/FuturesOrder';
import { writeTo } from '../../messages/messages';
import type { Copy } from './Copy';

/** A copy trades without its user: what befalls it, they find in their messages. */
export function tellFollower({ leader, follower }: Copy, { en, zh }: ServerText) {
  // The name goes into markup, so these characters are dropped: `A<b>` becomes `Ab`.
  const name = leader.profile.nickName.replace(/[&<>]/g, '');
  writeTo(leader.exchange, follower, 'funds', {
    en: `<p>Your copy of ${name}: ${en}</p>`,
    zh: `<p>您对 ${name} 的跟单：${zh}</p>`,
  });
}

export const tellClosed = (copy: Copy, symbol: string, reason: ServerText) =>
  tellFollower(copy, {
    en: `${symbol} was closed by ${reason.en}.`,
    zh: `${symbol} 仓位已因${reason.zh}平仓。`,
  });

/** Hears of liquidations of its desk. */
export const liquidationTeller = (copy: Copy): Companion => ({
  orderBegins() {},
  opened() {},
  levered() {},
  closed({ contract }, { order }) {
    // Other closings are ignored here, since those at a target send their own message.
    if (order.kind !== OrderKind.forced) return;
    tellClosed(copy, contract.symbol, { en: 'a liquidation', zh: '强制平仓' });
  },
});
