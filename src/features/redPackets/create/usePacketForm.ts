import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCoinBalance } from '@/data/assets/accounts';
import { useCoin } from '@/data/markets';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { oneOf } from '@/lib/read';
import {
  amountPerShare,
  deductedAmount,
  findCreationProblem,
  MAX_SHARES,
  type PacketDraft,
  type PacketKind,
} from '@/lib/redPackets';
import { retryUntilLoaded } from '@/net/http';
import { storedSetting, useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { decimalsOf, type PacketCoin, usdtValueQuery } from '../queries';
import type { NewPacket } from './sendPacket';

const DEFAULT_COUNT = '5';

/** The kind that the user chose last, preselected for the next packet. */
const lastKind = storedSetting<PacketKind>('key_redPacketKind', oneOf('lucky', 'normal'), 'lucky', {
  of: 'user',
});

/** Returns the nearest allowed number of shares. `typed` contains only digits, or is empty. */
const clampCount = (typed: string): string =>
  typed && String(Math.min(Math.max(Number(typed), 1), MAX_SHARES));

/** State of the form for a new packet, and the values calculated from it. */
export function usePacketForm(coins: readonly PacketCoin[]) {
  const t = useText();
  const kind = useStoredSetting(lastKind);
  /** While `selectedCoin` is empty, the first coin of the list is selected. */
  const [entered, setEntered] = useState({ selectedCoin: '', amount: '' });
  const { selectedCoin, amount } = entered;
  const [count, setCount] = useState(DEFAULT_COUNT);
  const [greeting, setGreeting] = useState(() => t('home_redpackGreetingDefault'));

  const coin = selectedCoin || coins[0]?.coinSymbol || '';
  const option = coins.find(({ coinSymbol }) => coinSymbol === coin);
  const info = useCoin(coin);
  const decimals = decimalsOf(option, info);
  const available = tryParseDecimal(useCoinBalance(coin)?.normalBalance);
  const isAmount = toDecimalOrZero(amount).gt(0);

  const estimate = useQuery({
    ...usdtValueQuery(coin, amount),
    ...retryUntilLoaded,
    enabled: coin !== '' && isAmount,
  });
  const usdtValue = isAmount ? tryParseDecimal(estimate.data) : null;
  const draft: PacketDraft = {
    kind,
    amount: toDecimalOrZero(amount),
    count: Number(count) || 0,
    decimals,
  };
  const isFilled = isAmount && draft.count > 0 && greeting.trim() !== '';
  const hasAmountAndCount = amount !== '' && draft.count > 0;
  const problem = hasAmountAndCount ? findCreationProblem(draft, available, usdtValue) : null;

  /** Null until the form is complete and valid, and the packet's value is known. */
  const newPacket: NewPacket | null =
    option && isFilled && !problem && usdtValue
      ? {
          coin,
          amount,
          count: draft.count,
          kind,
          greeting,
          usdtValue,
          deductedAmount: deductedAmount(draft),
        }
      : null;

  return {
    kind,
    setKind: (next: PacketKind) => void lastKind.set(next),
    coin,
    /**
     * Whether the selected coin can no longer be sent. It stays selected, so that the amount isn't
     * applied to another coin.
     */
    isCoinUnavailable: coins.length > 0 && !option,
    unit: info?.showName || coin,
    decimals,
    available,
    setCoin(next: string) {
      setEntered({ selectedCoin: next, amount: next === coin ? amount : '' });
    },
    amount,
    setAmount(next: string) {
      // Also keeps the coin selected: if the list is reloaded in another order, the amount must not
      // apply to another coin.
      setEntered({ selectedCoin: coin, amount: next });
    },
    clear: () => setEntered({ selectedCoin: coin, amount: '' }),
    count,
    setCount: (next: string) => setCount(clampCount(next)),
    greeting,
    setGreeting,
    usdtValue,
    /**
     * Whether loading the packet's value has failed. It is retried automatically, but the user
     * should know why they can't send the packet.
     */
    isUsdtValueMissing: isAmount && !usdtValue && estimate.failureCount > 0,
    problem,
    /**
     * For a packet with equal shares: the amount of each share, and their total. Null for a lucky
     * packet, whose shares are random, and while the amount or the number of shares is missing.
     */
    shares:
      kind === 'normal' && isAmount && draft.count > 0
        ? { each: amountPerShare(draft), total: deductedAmount(draft) }
        : null,
    newPacket,
  };
}

export type PacketForm = ReturnType<typeof usePacketForm>;
