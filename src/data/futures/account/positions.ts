import { privateList } from '@/data/live';
import { toDecimalOrZero } from '@/lib/decimal';
import {
  anything,
  decimalText,
  integer,
  lenientList,
  list,
  oneOf,
  optional,
  orElse,
  record,
  scalarText,
} from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import type { StreamFrame } from '@/net/streams';
import { futuresPrivateStream } from '@/net/streams';
import { type FuturesPosition, readFuturesPosition } from './FuturesPosition';

/**
 * Number of open positions that can't be read. "Close all" closes them too, so `countPositions`
 * includes them.
 */
let unreadableCount = 0;
const readPositions = lenientList(readFuturesPosition, (count) => {
  unreadableCount = count;
});
const readLists = record({ allPositionList: anything, positionList: anything });

const isPositive = (amount: string | null) => toDecimalOrZero(amount).gt(0);

/**
 * Returns whether a position is still open. The exchange may list a closed position once more, and
 * then may leave out the fields that are 0.
 */
const isOpen = ({ positionVolume, canCloseVolume, openAmount }: FuturesPosition) =>
  positionVolume === null
    ? isPositive(canCloseVolume) || isPositive(openAmount)
    : isPositive(positionVolume);

/** Reads the list of positions. Some responses contain it as `positionList`. */
function readList(value: unknown): readonly FuturesPosition[] {
  const { allPositionList, positionList: listUnderOtherName } = readLists(value);
  return readPositions(
    Array.isArray(allPositionList) ? allPositionList : listUnderOtherName,
  ).filter(isOpen);
}

const readChange = record({
  allPositionList: optional(readPositions),
  contractConfig: orElse(record({ id: integer }), null),
  side: orElse(oneOf('BUY', 'SELL'), null),
  positionRealInfos: orElse(
    list(orElse(record({ positionId: scalarText, reducePrice: decimalText }), null)),
    [],
  ),
});

/**
 * Returns the open positions after a message of the private `position` channel. Null if the message
 * doesn't change them.
 */
export function mergePositions(
  positions: readonly FuturesPosition[] | undefined,
  { tick, eventResp }: StreamFrame,
): readonly FuturesPosition[] | null {
  // The response to the subscription contains the complete list.
  if (eventResp) return readList(tick);
  const {
    allPositionList: receivedPositions,
    contractConfig,
    side,
    positionRealInfos,
  } = readChange(tick);
  const prices = new Map(
    positionRealInfos.flatMap((info) => (info ? [[info.positionId, info.reducePrice]] : [])),
  );
  const withPrices = (all: readonly FuturesPosition[]) =>
    all.map((position) => {
      const reducePrice = prices.get(position.id);
      return reducePrice ? { ...position, reducePrice } : position;
    });
  if (receivedPositions && receivedPositions.length > 0)
    return withPrices(receivedPositions.filter(isOpen));
  if (!positions) return null;
  if (!receivedPositions && prices.size > 0) return withPrices(positions);
  // The last position on this side was closed. The exchange then sends only the contract and the
  // side, without a position.
  if (!contractConfig || !side) return null;
  return positions.filter(
    ({ contractId, orderSide }) => contractId !== contractConfig.id || orderSide !== side,
  );
}

/** Open positions of the signed-in user. */
export const positionList = privateList<FuturesPosition>({
  stream: futuresPrivateStream,
  channel: 'position',
  merge: mergePositions,
  async load() {
    const result = await post('/futures/api/position/get_assets_list', {
      body: {},
      read: readList,
    });
    return responseIsSuccess(result) ? result.data : null;
  },
});

/** Returns the number of open positions, including those that can't be displayed. */
export const countPositions = () => (positionList.get()?.length ?? 0) + unreadableCount;

/** Undefined until the positions are loaded. */
export const useFuturesPositions = positionList.use;
