import { lookUp } from '@/data/sending';
import { toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import { dispatchDeepLink } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { positionList } from './positions';

const openRecords = () => dispatchDeepLink('main/futures');

/** `ids` are those that were open, as far as the user had been told. */
export const findClosed = lookUp('closedPositions', {
  title: () => l10nTranslate('sending_closing'),
  openRecords,
  async find({ ids }: { readonly ids: readonly string[] }) {
    const left = await positionList.loadOrThrow();
    return left.every(({ id }) => !ids.includes(id));
  },
});

interface Moved {
  readonly positionId: string;
  readonly symbol: string;
  /** The margin before, and what was to be added; below 0 it was taken out. */
  readonly before: string;
  readonly amount: string;
}

/**
 * The exchange may take slightly less than was asked for, and funding moves the margin too. Further away
 * something else has moved it.
 */
const NEARLY = { least: 0.5, most: 1.5 };

export const findMovedMargin = lookUp('positionMargin', {
  title: ({ symbol }: Moved) => l10nTranslate('sending_margin', { symbol }),
  openRecords,
  async find({ positionId, before, amount }) {
    const positions = await positionList.loadOrThrow();
    const now = positions.find(({ id }) => id === positionId);
    const margin = tryParseDecimal(now?.openAmount);
    const wanted = toDecimalOrZero(amount);
    if (margin === null || wanted.isZero()) return false;
    const part = margin.minus(before).dividedBy(wanted);
    return part.gte(NEARLY.least) && part.lte(NEARLY.most);
  },
});
