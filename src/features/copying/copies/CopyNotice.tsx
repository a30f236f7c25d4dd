import { useQuery } from '@tanstack/react-query';
import { copySettings } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';

/** Says why money that copies a lead trader does nothing, or would do nothing. */
export function CopyNotice({ profile }: { readonly profile: LeaderProfile }) {
  const t = useText();
  const { uid, isFollowed, enableContractOrder } = profile;
  const { data: settings } = useQuery({ ...copySettings(uid), enabled: isFollowed });
  if (isFollowed && settings?.isRemoved) return <TipsBar>{t('trade_removedByLeader')}</TipsBar>;
  return !enableContractOrder && <TipsBar>{t('trade_copiesNothing')}</TipsBar>;
}
