import type { LeaderProfile } from '@/data/copying/leaders';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LeaderProfileCard } from '../leaders/LeaderProfileCard';

/** A lead trader above his own page: from here he changes who he is, and his terms. */
export function OwnHead({ profile }: { readonly profile: LeaderProfile }) {
  const t = useText();
  return (
    <LeaderProfileCard
      profile={profile}
      onEdit={() => push('/futuresCopyEditPersonalInfo')}
      action={
        <Button
          size="extraSmall"
          fit="loose"
          label={t('trade_copySettings')}
          onClick={() => push('/futuresCopyTraderSetting')}
        />
      }
    />
  );
}
