import { useState } from 'react';
import type { EarnPosition, Redemption } from '@/data/earn';
import { type Decimal, tryParseDecimal } from '@/lib/decimal';

/** Which positions are to be redeemed, and how much of each. */
export function useChosenPositions() {
  /** By id; null for all that is there, also what comes in until the tap. */
  const [wanted, setWanted] = useState<ReadonlyMap<string, Decimal | null>>(new Map());

  const amountOf = ({ positionId, totalAmount }: EarnPosition): Decimal | null =>
    wanted.get(positionId) ?? tryParseDecimal(totalAmount);
  const isChosen = ({ positionId }: EarnPosition) => wanted.has(positionId);
  return {
    amountOf,
    isChosen,
    /** Less has become of a position than the user has typed for it. */
    exceeds: (position: EarnPosition) =>
      wanted.get(position.positionId)?.gt(tryParseDecimal(position.totalAmount) ?? 0) === true,
    /** What was typed for a position goes with it. */
    choose(positions: readonly EarnPosition[], isOn: boolean) {
      const next = new Map(wanted);
      for (const position of positions) {
        if (!isOn) next.delete(position.positionId);
        else if (!isChosen(position)) next.set(position.positionId, null);
      }
      setWanted(next);
    },
    edit: ({ positionId }: EarnPosition, amount: Decimal) =>
      setWanted(new Map(wanted).set(positionId, amount)),
    clear: () => setWanted(new Map()),
    /** Those of a list that are chosen, in its order. */
    among: (positions: readonly EarnPosition[]): readonly Redemption[] =>
      positions.filter(isChosen).flatMap((position) => {
        const amount = amountOf(position);
        return amount?.gt(0) ? [{ position, amount }] : [];
      }),
  };
}

export type ChosenPositions = ReturnType<typeof useChosenPositions>;
