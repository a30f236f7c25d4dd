import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCoinBalance } from '@/data/assets/accounts';
import { useCoin } from '@/data/markets';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { oneOf } from '@/lib/read';
import {
  findCreationProblem,
  MOST_SHARES,
  type PacketKind,
  type PacketSum,
  shareOfEach,
  takenAmount,
} from '@/lib/redPackets';
import { untilLoaded } from '@/net/http';
import { storedChoice, useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { decimalsOf, type PacketCoin, worthQuery } from '../queries';
import type { PacketOrder } from './sendPacket';

const USUAL_COUNT = '5';

/** Whoever sends one again mostly wants the same kind. */
const lastKind = storedChoice<PacketKind>('key_redPacketKind', oneOf('lucky', 'normal'), 'lucky', {
  of: 'user',
});

/** Digits only arrive here; a number out of range becomes the nearest that can be. */
const clampCount = (typed: string): string =>
  typed && String(Math.min(Math.max(Number(typed), 1), MOST_SHARES));

/** A packet as it is filled in, and what follows from it. */
export function usePacketForm(coins: readonly PacketCoin[]) {
  const t = useText();
  const kind = useChoice(lastKind);
  /** No coin is chosen while the first one will do. */
  const [entered, setEntered] = useState({ chosen: '', amount: '' });
  const { chosen, amount } = entered;
  const [count, setCount] = useState(USUAL_COUNT);
  const [greeting, setGreeting] = useState(() => t('home_redpackGreetingDefault'));

  const coin = chosen || coins[0]?.coinSymbol || '';
  const option = coins.find(({ coinSymbol }) => coinSymbol === coin);
  const info = useCoin(coin);
  const decimals = decimalsOf(option, info);
  const available = tryParseDecimal(useCoinBalance(coin)?.normalBalance);
  const isAmount = toDecimalOrZero(amount).gt(0);

  const estimate = useQuery({
    ...worthQuery(coin, amount),
    ...untilLoaded,
    enabled: coin !== '' && isAmount,
  });
  const worth = isAmount ? tryParseDecimal(estimate.data) : null;
  const sum: PacketSum = {
    kind,
    amount: toDecimalOrZero(amount),
    count: Number(count) || 0,
    decimals,
  };
  const isFilled = isAmount && sum.count > 0 && greeting.trim() !== '';
  const isTyped = amount !== '' && sum.count > 0;
  const problem = isTyped ? findCreationProblem(sum, available, worth) : null;

  /** Null while something is missing, unknown or wrong. */
  const order: PacketOrder | null =
    option && isFilled && !problem && worth
      ? { coin, amount, count: sum.count, kind, greeting, worth, taken: takenAmount(sum) }
      : null;

  return {
    kind,
    setKind: (next: PacketKind) => void lastKind.set(next),
    coin,
    /** It was chosen, and can't be sent any more: no other one takes its place. */
    isCoinGone: coins.length > 0 && !option,
    unit: info?.showName || coin,
    decimals,
    available,
    setCoin(next: string) {
      setEntered({ chosen: next, amount: next === coin ? amount : '' });
    },
    amount,
    setAmount(next: string) {
      // It is meant for the coin that stands beside it, wherever that stands in the list later.
      setEntered({ chosen: coin, amount: next });
    },
    clear: () => setEntered({ chosen: coin, amount: '' }),
    count,
    setCount: (next: string) => setCount(clampCount(next)),
    greeting,
    setGreeting,
    worth,
    /** It is asked for again, but the user should know why nothing can be sent. */
    isWorthMissing: isAmount && !worth && estimate.failureCount > 0,
    problem,
    /** What each gets of an equal packet, and what that comes to; null for a lucky one. */
    shares:
      kind === 'normal' && isAmount && sum.count > 0
        ? { each: shareOfEach(sum), taken: takenAmount(sum) }
        : null,
    order,
  };
}

export type PacketForm = ReturnType<typeof usePacketForm>;
