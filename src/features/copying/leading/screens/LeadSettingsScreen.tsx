import { useText } from '@/texts';
import { OwnPage } from '../OwnPage';
import { LeadSettingsForm } from '../settings/LeadSettingsForm';

export function LeadSettingsScreen() {
  const t = useText();
  return (
    <OwnPage title={t('trade_copySettings')}>{(own) => <LeadSettingsForm own={own} />}</OwnPage>
  );
}
