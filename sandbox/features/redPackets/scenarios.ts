import { Decimal } from '@/lib/decimal';
import { takenAmount } from '@/lib/redPacket';
import type { Exchange } from '../../Exchange';
import { badParameter, optionalText } from '../../http/readBody';
import { DAY, HOUR } from '../../markets/PricePath';
import type { Scenario } from '../../scenarios/Scenario';
import { sharesOf } from './createPacket';
import { claimShare, refundExpired, sendPacket } from './RedPacket';

const PACKETS = 25;
const GREETINGS = ['恭喜发财，大吉大利', 'Happy New Year!', ''];
const COINS = [
  ['USDT', '8.88', 2],
  ['BTC', '0.00012345', 8],
  ['USDT', '66.6', 2],
] as const;

function accountNamed(exchange: Exchange, email: string) {
  const account = exchange.accounts.findByEmail(email);
  if (!account) throw badParameter('email');
  return account;
}

/** Three pages of packets that the account has sent, in every state, and as many that it has claimed. */
export const packetScenarios: readonly Scenario[] = [
  {
    name: 'red packets',
    begin(exchange, options) {
      const owner = accountNamed(exchange, optionalText(options, 'email') ?? 'demo@tembix.test');
      const other = exchange.accounts.all().find((account) => account !== owner) ?? owner;
      const now = exchange.now();
      for (let index = PACKETS; index > 0; index--) {
        const [coin, amount, decimals] = COINS[index % COINS.length] ?? COINS[0];
        const kind = index % 2 ? 'lucky' : 'normal';
        const sum = { kind, amount: new Decimal(amount), count: 2, decimals } as const;
        const greeting = GREETINGS[index % GREETINGS.length] ?? '';
        const time = now - index * 5 * HOUR;
        for (const [sender, receiver] of [
          [owner, other],
          [other, owner],
        ] as const) {
          const shared = { sender, coin, greeting, open: sharesOf(sum) };
          const order = { ...sum, ...shared, amount: takenAmount(sum) };
          const packet = sendPacket(exchange, order, time);
          if (sender === other || index % 3) claimShare(exchange, packet, receiver, time + HOUR);
          if (sender === owner && index % 4 === 1) {
            claimShare(exchange, packet, owner, Math.min(time + 2 * HOUR, time + DAY, now));
          }
        }
      }
      refundExpired(exchange);
    },
  },
];
