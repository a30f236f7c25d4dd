import type { Action } from '@/data/sending';
import { tryParseDecimal } from '@/lib/decimal';
import { anything } from '@/lib/read';
import type { FuturesPosition } from './FuturesPosition';
import { positionList } from './positions';

/** All that changes one position waits for each other: `useIsSending(positionKey(id))`. */
export const positionKey = (id: string) => `position ${id}`;

/** Those of the account that the position stands in, as they are now. */
type AskPositions = () => Promise<readonly Pick<FuturesPosition, 'id'>[]>;

async function positionsNow() {
  const positions = await positionList.load();
  if (!positions) throw new Error('positions unknown');
  return positions;
}

const closing = (
  key: string,
  body: object,
  closed: readonly FuturesPosition[],
  askPositions: AskPositions = positionsNow,
): Action<unknown> => ({
  key,
  path: '/futures/api/order/close_all_position',
  body,
  read: anything,
  async find() {
    const left = await askPositions();
    return closed.every(({ id }) => left.every((one) => one.id !== id));
  },
});

/** All of one position, at market. What waits to close it makes way. */
export const closingOf = (
  position: FuturesPosition,
  askPositions?: AskPositions,
): Action<unknown> => {
  const { id: positionId, contractId } = position;
  return closing(positionKey(positionId), { contractId, positionId }, [position], askPositions);
};

/** Every position of the account; `known` are those that the user has been told of. */
export const closingAllOf = (known: readonly FuturesPosition[]): Action<unknown> =>
  closing('all positions', {}, known);

/** Puts margin into an isolated position; an amount below 0 takes it out. */
export function movingMargin(position: FuturesPosition, amount: string): Action<unknown> {
  const { id: positionId, contractId, openAmount } = position;
  const expected = tryParseDecimal(openAmount)?.plus(amount);
  return {
    key: positionKey(positionId),
    path: '/futures/api/position/change_position_margin',
    body: { type: amount.startsWith('-') ? 2 : 1, contractId, positionId, amount },
    read: anything,
    async find() {
      const now = (await positionsNow()).find(({ id }) => id === positionId);
      const margin = tryParseDecimal(now?.openAmount);
      return expected !== undefined && (margin?.eq(expected) ?? false);
    },
  };
}
