import { privateList } from '@/data/live';
import {
  decimalText,
  integer,
  lenientList,
  list,
  oneOf,
  optional,
  orElse,
  record,
  textForm,
} from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import type { StreamFrame } from '@/net/streams';
import { futuresPrivateStream } from '@/net/streams';
import { type FuturesPosition, readFuturesPosition } from './FuturesPosition';

/** Positions that the app can't read: they are closed with the others. */
let unreadable = 0;
const readPositions = lenientList(readFuturesPosition, (leftOut) => {
  unreadable = leftOut;
});
const readList = record({ allPositionList: optional(readPositions, []) });

const readChange = record({
  allPositionList: optional(readPositions),
  contractConfig: optional(record({ id: integer })),
  side: orElse(oneOf('BUY', 'SELL'), null),
  positionRealInfos: optional(
    list(orElse(record({ positionId: textForm, reducePrice: decimalText }), null)),
    [],
  ),
});

/** The open positions after a message of the private "position" channel; null when it changes none. */
export function mergePositions(
  positions: readonly FuturesPosition[] | undefined,
  { tick, eventResp }: StreamFrame,
): readonly FuturesPosition[] | null {
  if (eventResp) return readList(tick).allPositionList;
  const { allPositionList, contractConfig, side, positionRealInfos } = readChange(tick);
  const isWhole = allPositionList !== null && allPositionList.length > 0;
  const present = isWhole ? allPositionList : positions;
  if (!present) return null;
  const prices = new Map(positionRealInfos.map((one) => [one?.positionId, one?.reducePrice]));
  if (prices.size > 0) {
    return present.map((position) => {
      const reducePrice = prices.get(position.id);
      return reducePrice ? { ...position, reducePrice } : position;
    });
  }
  if (isWhole) return present;
  // The last position of a side has ended: what isn't there can't be listed.
  if (!contractConfig || !side) return null;
  return present.filter(
    ({ contractId, orderSide }) => contractId !== contractConfig.id || orderSide !== side,
  );
}

/** All open positions of the signed-in user. */
export const positionList = privateList<FuturesPosition>({
  stream: futuresPrivateStream,
  channel: 'position',
  merge: mergePositions,
  async load() {
    const result = await post('/futures/api/position/get_assets_list', {
      body: {},
      read: readList,
    });
    return responseIsSuccess(result) ? (result.data?.allPositionList ?? null) : null;
  },
});

/** How many the account has, also those that can't be shown. */
export const countPositions = () => (positionList.get()?.length ?? 0) + unreadable;

/** Undefined until they are known. */
export const useFuturesPositions = positionList.use;
