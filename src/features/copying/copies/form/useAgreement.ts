import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { type LeaderProfile, leaderProfile } from '@/data/copying/leaders';
import { toDecimalOrZero } from '@/lib/decimal';
import { askLatest, failureText } from '@/net/http';

/** What a lead trader takes, and what he lets be copied for it, however it is written. */
const termsOf = (profile: LeaderProfile | null) =>
  profile &&
  [
    toDecimalOrZero(profile.profitShareRatio),
    profile.enableContractOrder,
    ...profile.orderPairs.toSorted(),
  ].join();

/** To copy somebody the user agrees to the terms that he sees: once they have changed, he is asked anew. */
export function useAgreement(profile: LeaderProfile) {
  const client = useQueryClient();
  const terms = termsOf(profile);
  const [seen, setSeen] = useState(terms);
  const [isTicked, setTicked] = useState(false);
  const hasChanged = terms !== seen;
  return {
    hasChanged,
    isAgreed: isTicked && !hasChanged,
    agree(isAgreed: boolean) {
      setSeen(terms);
      setTicked(isAgreed);
    },
    /** Looked at once more before the copy begins: what has changed is then shown here, and '' answered. */
    async findObjection(): Promise<string | null> {
      try {
        return termsOf(await askLatest(client, leaderProfile(profile.uid))) === terms ? null : '';
      } catch (error) {
        return failureText(error);
      }
    },
  };
}
