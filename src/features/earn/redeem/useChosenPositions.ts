import { useState } from 'react';
import type { EarnPosition, Redemption } from '@/data/earn';
import { type Decimal, minDecimal, tryParseDecimal } from '@/lib/decimal';

/** Which positions are to be redeemed, and how much of each. */
export function useChosenPositions() {
  const [ids, setIds] = useState<ReadonlySet<string>>(new Set());
  const [edited, setEdited] = useState<Readonly<Record<string, Decimal>>>({});

  /** All that is there, unless less is wanted. */
  const amountOf = ({ positionId, totalAmount }: EarnPosition): Decimal | null => {
    const total = tryParseDecimal(totalAmount);
    const wanted = edited[positionId];
    return total && wanted ? minDecimal(wanted, total) : total;
  };
  const choose = (positions: readonly EarnPosition[], isChosen: boolean) => {
    const next = new Set(ids);
    for (const { positionId } of positions) {
      if (isChosen) next.add(positionId);
      else next.delete(positionId);
    }
    setIds(next);
  };
  return {
    amountOf,
    isChosen: ({ positionId }: EarnPosition) => ids.has(positionId),
    choose,
    edit(position: EarnPosition, amount: Decimal) {
      setEdited({ ...edited, [position.positionId]: amount });
      choose([position], true);
    },
    clear: () => setIds(new Set()),
    /** Those of a list that are chosen, in its order. */
    among: (positions: readonly EarnPosition[]): readonly Redemption[] =>
      positions.flatMap((position) => {
        const amount = ids.has(position.positionId) ? amountOf(position) : null;
        return amount?.gt(0) ? [{ position, amount }] : [];
      }),
  };
}

export type ChosenPositions = ReturnType<typeof useChosenPositions>;
