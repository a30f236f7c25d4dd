import { useCopyState } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';

/** Warns that a copy of this lead trader opens no new positions, and why. */
export function CopyNotice({ profile }: { readonly profile: LeaderProfile }) {
  const t = useText();
  const isEnding = useCopyState(profile.uid) === 'ending';
  if (isEnding) return <TipsBar>{t('trade_removedByLeader')}</TipsBar>;
  return !profile.enableContractOrder && <TipsBar>{t('trade_copiesNothing')}</TipsBar>;
}
