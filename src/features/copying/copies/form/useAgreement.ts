import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { type LeaderProfile, leaderProfileQuery } from '@/data/copying/leaders';
import { toDecimalOrZero } from '@/lib/decimal';
import { fetchLatest, loadErrorText } from '@/net/http';

/**
 * Returns the lead trader's terms (profit share and copied contracts) as text that is equal for
 * equal terms.
 */
const comparableTermsOf = (profile: LeaderProfile | null) =>
  profile &&
  [
    toDecimalOrZero(profile.profitShareRatio),
    profile.enableContractOrder,
    ...profile.orderPairs.toSorted(),
  ].join();

/**
 * The user's consent to the displayed terms of a lead trader. If the terms change, the user has to
 * tick the box again.
 */
export function useAgreement(profile: LeaderProfile) {
  const client = useQueryClient();
  const terms = comparableTermsOf(profile);
  const [agreedTerms, setAgreedTerms] = useState(terms);
  const [isTicked, setTicked] = useState(false);
  const hasChanged = terms !== agreedTerms;
  return {
    hasChanged,
    isAgreed: isTicked && !hasChanged,
    agree(isAgreed: boolean) {
      setAgreedTerms(terms);
      setTicked(isAgreed);
    },
    /**
     * Checks the terms again right before the copy is started. Returns null if they are still the
     * same, a message if they can't be loaded, and '' if they have changed, because the form then
     * shows that itself.
     */
    async findProblem(): Promise<string | null> {
      try {
        return comparableTermsOf(await fetchLatest(client, leaderProfileQuery(profile.uid))) ===
          terms
          ? null
          : '';
      } catch (error) {
        return loadErrorText(error);
      }
    },
  };
}
