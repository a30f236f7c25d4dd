import { useText } from '@/texts';
import { LeaderOnlyFrame } from '../LeaderOnlyFrame';
import { LeadSettingsForm } from '../settings/LeadSettingsForm';

export function LeadSettingsScreen() {
  const t = useText();
  return (
    <LeaderOnlyFrame title={t('trade_copySettings')}>
      {(ownProfile) => <LeadSettingsForm ownProfile={ownProfile} />}
    </LeaderOnlyFrame>
  );
}
