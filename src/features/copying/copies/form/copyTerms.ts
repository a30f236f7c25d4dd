import type { CopySettings, CopyTerms } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { COPY_AMOUNT_DECIMALS, namedPairs } from '@/lib/copying';
import { decimalSetScale, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import type { ChosenPairs } from './chooseCopySymbols';

/** What the user has changed himself. It stays whatever the exchange tells of the rest. */
export interface CopyDraft {
  readonly amount: string;
  readonly pairs?: ChosenPairs;
  readonly takeProfit?: string;
  readonly stopLoss?: string;
}

interface CopyFormInput {
  readonly profile: LeaderProfile;
  /** All contracts that he leads, by name. */
  readonly symbols: readonly string[];
  /** Those of the present copy; null for a new one. */
  readonly settings: CopySettings | null;
  readonly draft: CopyDraft;
}

/** The exchange writes 0 for none. */
const ratioText = (ratio: string | null | undefined) => {
  const value = tryParseDecimal(ratio);
  return value?.gt(0) ? value.toString() : '';
};

/** An update moves no money, and is refused all the same where its amount has more decimals than a copy's. */
const presentAmount = ({ subAccountBalance }: CopySettings) =>
  decimalSetScale(toDecimalOrZero(subAccountBalance), COPY_AMOUNT_DECIMALS).toString();

/** What the form shows, and what leaves when it is confirmed. */
export function copyTerms({ profile, symbols, settings, draft }: CopyFormInput): CopyTerms {
  const { followPairs, cancelPairs, autoFollowNewPairs } = draft.pairs ?? {
    followPairs: settings ? namedPairs(settings.followPairs, symbols) : symbols,
    cancelPairs: [],
    autoFollowNewPairs: (settings ?? profile).autoFollowNewPairs,
  };
  return {
    leaderUid: profile.uid,
    followAmount: settings ? presentAmount(settings) : draft.amount,
    followPairs,
    cancelPairs,
    autoFollowNewPairs,
    takeProfitRatio: draft.takeProfit ?? ratioText(settings?.takeProfitRatio),
    stopLossRatio: draft.stopLoss ?? ratioText(settings?.stopLossRatio),
  };
}
