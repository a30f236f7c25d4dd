import { useQuery } from '@tanstack/react-query';
import { l10nTranslate, useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState, LoadingState } from '@/ui-kit/LoadState/LoadState';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { RiskForm } from './RiskForm';
import { riskQueries } from './riskQueries';

interface RiskSettingsProps {
  readonly onSaved: () => void;
}

/**
 * Shows the form only once the saved settings have loaded. They are all sent again when the user
 * saves, and would otherwise be lost.
 */
function RiskSettings({ onSaved }: RiskSettingsProps) {
  const t = useText();
  const modes = useQuery(riskQueries.modes);
  const preference = useQuery(riskQueries.preference);
  if (modes.data && preference.data) {
    return modes.data.length > 0 ? (
      <RiskForm modes={modes.data} saved={preference.data} onSaved={onSaved} />
    ) : (
      <EmptyState compact text={t('ai_aiSettingsEmptyPlaceholder')} />
    );
  }
  if (!modes.isError && !preference.isError) return <LoadingState />;
  return (
    <FailedState
      compact
      message={t('ai_aiSettingsErrorPlaceholder')}
      onRetry={() => Promise.all([modes.refetch(), preference.refetch()])}
    />
  );
}

/** Opens the settings for how much the assistant's plans may risk. */
export const openRiskSettings = () =>
  openSheet<void>({
    title: l10nTranslate('ai_aiSettings'),
    content: (close) => (
      <div className="space-y-4">
        <TipsBar>{l10nTranslate('ai_aiSettingsBanner')}</TipsBar>
        <RiskSettings onSaved={() => close(undefined)} />
      </div>
    ),
  });
