import { shownSum } from '@/data/assets/display';
import { closingTitle, type Place, type ShownPosition, seenClosed } from '@/data/futures/account';
import { isMadeIn, lookUp, nameOutcome, titleWith } from '@/data/sending';
import { namedPairs } from '@/lib/copying';
import { isSameAmount, toDecimalOrZero } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { withinTime } from '@/lib/withinTime';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { askFirst } from '../recordPages';
import type { CopySettings } from './CopySettings';
import { askCopySettings } from './copyDetails';
import { askCopyPositions, SOON_MS } from './copyPositions';
import { capitalFlowOf, isCopied } from './copyRecords';

interface OfLeader {
  readonly uid: string;
  /** His name. */
  readonly shown?: string | undefined;
}

const openCopy = ({ uid }: Pick<OfLeader, 'uid'>) =>
  push('/futuresCopierCurrentCopyDetailsScreen', { uid });

/** The copy, unless there is certainly none: then the trader, who can be copied from there. */
async function openStarted(copy: Pick<OfLeader, 'uid'>) {
  const asked = withinTime(isCopied(copy.uid), SOON_MS).catch(() => true);
  const isThere = await whileLoading(asked);
  return isThere ? openCopy(copy) : push('/futuresCopyTraderHomeScreen', { uid: copy.uid });
}

type Ratios = Pick<CopyTerms, 'takeProfitRatio' | 'stopLossRatio'>;

/** "Take profit 10%", "no stop loss" */
function ratioTexts({ takeProfitRatio, stopLossRatio }: Ratios): readonly (string | null)[] {
  const ratio = (word: string, value: string) =>
    toDecimalOrZero(value).gt(0) ? `${l10nTranslate(word)} ${formatSum(value)}%` : null;
  return [
    ratio('trade_takeProfit', takeProfitRatio),
    ratio('trade_stopLoss', stopLossRatio) ?? l10nTranslate('trade_noStopLoss'),
  ];
}

/** "Copied symbols: 12"; null where an earlier version hasn't written them down. */
const pairsText = (count = 0): string | null =>
  count > 0 ? nameOutcome(l10nTranslate('trade_copySymbols'), String(count)) : null;

interface ShownStart extends Ratios {
  readonly name?: string | undefined;
  /** How many are copied. */
  readonly pairs?: number;
}

interface Started {
  readonly uid: string;
  readonly amount: string;
  /** An earlier version has written down the name only. */
  readonly shown?: string | ShownStart | undefined;
}

function startTitle({ amount, shown }: Started): string {
  const title = l10nTranslate('sending_copyStart', shownSum({ amount, coin: 'USDT' }));
  return typeof shown === 'object'
    ? titleWith(title, shown.name, ...ratioTexts(shown), pairsText(shown.pairs))
    : titleWith(title, shown);
}

/** There is only ever one copy of each lead trader. */
export const findCopyStart = lookUp('copyStart', {
  title: startTitle,
  find: ({ uid }) => isCopied(uid),
  openRecords: openStarted,
});

export const findCopyEnd = lookUp('copyEnd', {
  title: ({ shown }: OfLeader) => titleWith(l10nTranslate('sending_copyEnd'), shown),
  find: async ({ uid }) => !(await isCopied(uid)),
  openRecords: openCopy,
});

/** The terms on which the user copies a lead trader. */
export interface CopyTerms {
  readonly leaderUid: string;
  /** Decimal text in USDT. Only a new copy takes it from the spot account. */
  readonly followAmount: string;
  readonly followPairs: readonly string[];
  /** Those taken out. */
  readonly cancelPairs: readonly string[];
  readonly autoFollowNewPairs: boolean;
  /** Whole percent, empty for none. */
  readonly takeProfitRatio: string;
  readonly stopLossRatio: string;
}

const sameNames = (one: readonly string[], other: readonly string[]) =>
  one.length === other.length && one.every((name) => other.includes(name));

interface WantedTerms extends CopyTerms {
  /** What the lead trader leads: as these names "ALL" is kept. */
  readonly led?: readonly string[];
  /** The name of the lead trader. */
  readonly shown?: string | undefined;
}

/** "Copy settings (Ada, Take profit 10%, no stop loss, Copied symbols: 12)" */
const termsTitle = ({ shown, ...terms }: WantedTerms): string =>
  titleWith(
    l10nTranslate('sending_copyTerms'),
    shown,
    ...ratioTexts(terms),
    pairsText(namedPairs(terms.followPairs, terms.led ?? []).length),
  );

function holds({ led = [], ...terms }: WantedTerms, now: CopySettings): boolean {
  return (
    isSameAmount(terms.takeProfitRatio, now.takeProfitRatio) &&
    isSameAmount(terms.stopLossRatio, now.stopLossRatio) &&
    terms.autoFollowNewPairs === now.autoFollowNewPairs &&
    sameNames(namedPairs(terms.followPairs, led), namedPairs(now.followPairs, led))
  );
}

export const findCopyTerms = lookUp('copyTerms', {
  title: termsTitle,
  async find(terms) {
    const now = await askCopySettings(terms.leaderUid);
    return now !== null && holds(terms, now);
  },
  openRecords: ({ leaderUid }) => openCopy({ uid: leaderUid }),
  isSetting: true,
});

export type AmountChange = 'add' | 'reduce';

interface Moved extends OfLeader {
  readonly change: AmountChange;
  readonly amount: string;
}

/** As the money flow tells them. */
const SCENES = { add: 1, reduce: 2 } as const;

export const findCopyMoney = lookUp('copyMoney', {
  title({ change, amount, shown }: Moved) {
    const key = change === 'add' ? 'sending_copyMore' : 'sending_copyLess';
    return titleWith(l10nTranslate(key, shownSum({ amount, coin: 'USDT' })), shown);
  },
  async find({ uid, change, amount }, time) {
    const entries = await askFirst(capitalFlowOf(uid, 100));
    return entries.flatMap(({ timestamp, senceType, changeAmount, balance }) =>
      isMadeIn(time, timestamp) &&
      senceType === SCENES[change] &&
      toDecimalOrZero(changeAmount).abs().eq(amount)
        ? [`${timestamp} ${balance}`]
        : [],
    );
  },
  openRecords: openCopy,
});

interface Copied extends Pick<OfLeader, 'uid'> {
  readonly positionId: string;
  readonly place?: Place;
  readonly shown?: ShownPosition;
}

export const findCopiedClosed = lookUp('copiedPositionClosed', {
  title: ({ shown }: Copied) => closingTitle({ shown }),
  async find({ uid, positionId, place }) {
    return seenClosed(await askCopyPositions(uid), [positionId], place);
  },
  openRecords: openCopy,
});
