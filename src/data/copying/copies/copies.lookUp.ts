import { formatAmountAndCoin } from '@/data/assets/display';
import {
  type ContractAndSide,
  checkClosed,
  closingTitle,
  type ShownPosition,
} from '@/data/futures/account';
import { defineLookUp, isCreatedWithin, joinTitleAndText, titleWith } from '@/data/sending';
import { expandAllPairs } from '@/lib/copying';
import { isSameAmount, toDecimalOrZero } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { withTimeout } from '@/lib/withTimeout';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { fetchFirstRecords } from '../recordPages';
import type { CopySettings } from './CopySettings';
import { fetchCopySettings } from './copyDetailsQuery';
import { fetchCopyPositions, MAX_TAP_DELAY_MS } from './copyPositions';
import { capitalFlowSource, isCopyingLeader } from './copyRecords';

interface LeaderArguments {
  readonly uid: string;
  /** Name of the lead trader. */
  readonly shown?: string | undefined;
}

const openCopy = ({ uid }: Pick<LeaderArguments, 'uid'>) =>
  push('/futuresCopierCurrentCopyDetailsScreen', { uid });

/**
 * Opens the copy. If the exchange confirms that it doesn't exist, opens the lead trader's page
 * instead, where the user can start to copy them.
 */
async function openStartedCopy(copy: Pick<LeaderArguments, 'uid'>) {
  const isCopying = withTimeout(isCopyingLeader(copy.uid), MAX_TAP_DELAY_MS).catch(() => true);
  const exists = await blockPageWhile(isCopying);
  return exists ? openCopy(copy) : push('/futuresCopyTraderHomeScreen', { uid: copy.uid });
}

type Ratios = Pick<CopyTerms, 'takeProfitRatio' | 'stopLossRatio'>;

/** Formats "Take profit 10%" (null if not set) and "Stop loss 5%" or "no stop loss". */
function ratioTexts({ takeProfitRatio, stopLossRatio }: Ratios): readonly (string | null)[] {
  const ratio = (word: string, value: string) =>
    toDecimalOrZero(value).gt(0) ? `${l10nTranslate(word)} ${formatCoinAmount(value)}%` : null;
  return [
    ratio('trade_takeProfit', takeProfitRatio),
    ratio('trade_stopLoss', stopLossRatio) ?? l10nTranslate('trade_noStopLoss'),
  ];
}

/**
 * Returns "Copied symbols: 12", or null if an older version of the app has stored the attempt
 * without the number.
 */
const pairsText = (count = 0): string | null =>
  count > 0 ? joinTitleAndText(l10nTranslate('trade_copySymbols'), String(count)) : null;

interface DisplayedTerms extends Ratios {
  readonly name?: string | undefined;
  /** Number of copied contracts. */
  readonly pairs?: number;
}

interface CopyStart {
  readonly uid: string;
  readonly amount: string;
  /** Older versions of the app have only stored the name. */
  readonly shown?: string | DisplayedTerms | undefined;
}

function startTitle({ amount, shown }: CopyStart): string {
  const title = l10nTranslate('sending_copyStart', formatAmountAndCoin({ amount, coin: 'USDT' }));
  return typeof shown === 'object'
    ? titleWith(title, shown.name, ...ratioTexts(shown), pairsText(shown.pairs))
    : titleWith(title, shown);
}

/** A lead trader can't be copied twice at the same time, so their UID identifies the copy. */
export const copyStartLookUp = defineLookUp('copyStart', {
  title: startTitle,
  find: ({ uid }) => isCopyingLeader(uid),
  openRecords: openStartedCopy,
});

export const copyEndLookUp = defineLookUp('copyEnd', {
  title: ({ shown }: LeaderArguments) => titleWith(l10nTranslate('sending_copyEnd'), shown),
  find: async ({ uid }) => !(await isCopyingLeader(uid)),
  openRecords: openCopy,
});

/** Terms on which the user copies a lead trader. */
export interface CopyTerms {
  readonly leaderUid: string;
  /** Decimal string in USDT. Taken from the spot account only when the copy is started. */
  readonly followAmount: string;
  readonly followPairs: readonly string[];
  /** Contracts that the user has removed. */
  readonly cancelPairs: readonly string[];
  readonly autoFollowNewPairs: boolean;
  /** Whole percent; empty if not set. */
  readonly takeProfitRatio: string;
  readonly stopLossRatio: string;
}

const hasSameNames = (one: readonly string[], other: readonly string[]) =>
  one.length === other.length && one.every((name) => other.includes(name));

interface RequestedTerms extends CopyTerms {
  /**
   * Names of all contracts that the lead trader offers. The exchange stores these instead of "ALL".
   */
  readonly led?: readonly string[];
  /** Name of the lead trader. */
  readonly shown?: string | undefined;
}

/** Formats "Copy settings (Ada, Take profit 10%, no stop loss, Copied symbols: 12)". */
const termsTitle = ({ shown, ...terms }: RequestedTerms): string =>
  titleWith(
    l10nTranslate('sending_copyTerms'),
    shown,
    ...ratioTexts(terms),
    pairsText(expandAllPairs(terms.followPairs, terms.led ?? []).length),
  );

function matchesSettings({ led = [], ...terms }: RequestedTerms, settings: CopySettings): boolean {
  return (
    isSameAmount(terms.takeProfitRatio, settings.takeProfitRatio) &&
    isSameAmount(terms.stopLossRatio, settings.stopLossRatio) &&
    terms.autoFollowNewPairs === settings.autoFollowNewPairs &&
    hasSameNames(expandAllPairs(terms.followPairs, led), expandAllPairs(settings.followPairs, led))
  );
}

export const copyTermsLookUp = defineLookUp('copyTerms', {
  title: termsTitle,
  async find(terms) {
    const settings = await fetchCopySettings(terms.leaderUid);
    return settings !== null && matchesSettings(terms, settings);
  },
  openRecords: ({ leaderUid }) => openCopy({ uid: leaderUid }),
  isSetting: true,
});

export type AmountChange = 'add' | 'reduce';

interface MoneyMovement extends LeaderArguments {
  readonly change: AmountChange;
  readonly amount: string;
}

/** Values of `senceType` in the exchange's records. */
const MOVEMENT_TYPES = { add: 1, reduce: 2 } as const;

export const copyMoneyLookUp = defineLookUp('copyMoney', {
  title({ change, amount, shown }: MoneyMovement) {
    const key = change === 'add' ? 'sending_copyMore' : 'sending_copyLess';
    return titleWith(l10nTranslate(key, formatAmountAndCoin({ amount, coin: 'USDT' })), shown);
  },
  async find({ uid, change, amount }, time) {
    const entries = await fetchFirstRecords({ ...capitalFlowSource(uid), size: 100 });
    return entries.flatMap(({ timestamp, senceType, changeAmount, balance }) =>
      isCreatedWithin(time, timestamp) &&
      senceType === MOVEMENT_TYPES[change] &&
      toDecimalOrZero(changeAmount).abs().eq(amount)
        ? [`${timestamp} ${balance}`]
        : [],
    );
  },
  openRecords: openCopy,
});

interface CopiedPosition extends Pick<LeaderArguments, 'uid'> {
  readonly positionId: string;
  readonly place?: ContractAndSide;
  readonly shown?: ShownPosition;
}

export const closedCopyPositionLookUp = defineLookUp('copiedPositionClosed', {
  title: ({ shown }: CopiedPosition) => closingTitle({ shown }),
  async find({ uid, positionId, place }) {
    return checkClosed(await fetchCopyPositions(uid), [positionId], place);
  },
  openRecords: openCopy,
});
