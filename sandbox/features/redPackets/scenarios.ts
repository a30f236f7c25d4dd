import { HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { deductedAmount } from '@/lib/redPackets';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import { splitIntoShares } from './createPacket';
import { addPacket, claimShare, refundExpired } from './RedPacket';

const PACKET_COUNT = 25;
const GREETINGS = ['恭喜发财，大吉大利', 'Happy New Year!', ''];
const COINS = [
  ['USDT', '8.88', 2],
  ['BTC', '0.00012345', 8],
  ['USDT', '66.6', 2],
] as const;

export const packetScenarios: readonly Scenario[] = [
  {
    name: 'red packets',
    about:
      'Adds three pages of sent red packets, in every state, and as many claimed ones to an account: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      const owner = accountFromOptions(exchange, options);
      const other = exchange.accounts.all().find((account) => account !== owner) ?? owner;
      const now = exchange.now();
      for (let index = PACKET_COUNT; index > 0; index--) {
        const [coin, amount, decimals] = COINS[index % COINS.length] ?? COINS[0];
        const kind = index % 2 ? 'lucky' : 'normal';
        const draft = { kind, amount: new Decimal(amount), count: 2, decimals } as const;
        const greeting = GREETINGS[index % GREETINGS.length] ?? '';
        const time = now - index * 5 * HOUR;
        for (const [sender, receiver] of [
          [owner, other],
          [other, owner],
        ] as const) {
          const shared = { sender, coin, greeting, unclaimedShares: splitIntoShares(draft) };
          const newPacket = { ...draft, ...shared, amount: deductedAmount(draft) };
          const packet = addPacket(exchange, newPacket, time);
          // Of the packets that the owner sends, some stay unclaimed, and some are claimed by both.
          if (sender === other || index % 3) claimShare(exchange, packet, receiver, time + HOUR);
          if (sender === owner && index % 4 === 1) {
            claimShare(exchange, packet, owner, time + 2 * HOUR);
          }
        }
      }
      refundExpired(exchange);
    },
  },
];
