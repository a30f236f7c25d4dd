import type { CopySettings, CopyTerms } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { COPY_AMOUNT_DECIMALS, expandAllPairs } from '@/lib/copying';
import { decimalSetScale, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import type { SelectedPairs } from './chooseCopySymbols';

/** What the user has changed in the form. These values are kept when the settings are reloaded. */
export interface CopyDraft {
  readonly amount: string;
  readonly pairs?: SelectedPairs;
  readonly takeProfit?: string;
  readonly stopLoss?: string;
}

interface CopyFormInput {
  readonly profile: LeaderProfile;
  /** Names of all contracts that the lead trader offers. */
  readonly symbols: readonly string[];
  /** Settings of the existing copy; null for a new one. */
  readonly settings: CopySettings | null;
  readonly draft: CopyDraft;
}

/** The exchange sends 0 if no ratio is set. */
const ratioText = (ratio: string | null | undefined) => {
  const value = tryParseDecimal(ratio);
  return value?.gt(0) ? value.toString() : '';
};

/**
 * Returns the copy's current balance, cut to the decimals that an amount may have. Updates contain
 * an amount, although they move no money.
 */
const currentAmount = ({ subAccountBalance }: CopySettings) =>
  decimalSetScale(toDecimalOrZero(subAccountBalance), COPY_AMOUNT_DECIMALS).toString();

/** Returns the terms that the form displays and sends. */
export function buildCopyTerms({ profile, symbols, settings, draft }: CopyFormInput): CopyTerms {
  const { followPairs, cancelPairs, autoFollowNewPairs } = draft.pairs ?? {
    followPairs: settings ? expandAllPairs(settings.followPairs, symbols) : symbols,
    cancelPairs: [],
    autoFollowNewPairs: (settings ?? profile).autoFollowNewPairs,
  };
  return {
    leaderUid: profile.uid,
    followAmount: settings ? currentAmount(settings) : draft.amount,
    followPairs,
    cancelPairs,
    autoFollowNewPairs,
    takeProfitRatio: draft.takeProfit ?? ratioText(settings?.takeProfitRatio),
    stopLossRatio: draft.stopLoss ?? ratioText(settings?.stopLossRatio),
  };
}
