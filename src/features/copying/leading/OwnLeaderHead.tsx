import type { LeaderProfile } from '@/data/copying/leaders';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LeaderProfileCard } from '../leaders/LeaderProfileCard';

/**
 * Profile on the user's own lead trader page, with buttons to edit the profile and the settings.
 */
export function OwnLeaderHead({ profile }: { readonly profile: LeaderProfile }) {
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
