import { useQueries } from '@tanstack/react-query';
import { l10nTranslate, useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { RiskForm } from './RiskForm';
import { riskQueries } from './riskQueries';

/** Without what is saved nothing can be changed: the next save would wipe the rest of it. */
function RiskSettings({ onSaved }: { readonly onSaved: () => void }) {
  const t = useText();
  const [modes, preference] = useQueries({
    queries: [riskQueries.modes, riskQueries.preference],
  });
  const failed = [modes, preference].find(({ error, data }) => error && !data);
  const both = {
    data: modes.data && preference.data && { modes: modes.data, saved: preference.data },
    error: failed ? new Error(t('ai_aiSettingsErrorPlaceholder')) : null,
    refetch: () => [modes, preference].map(({ refetch }) => refetch()),
  };
  return (
    <div className="space-y-4">
      <TipsBar>{t('ai_aiSettingsBanner')}</TipsBar>
      <LoadState
        compact
        of={both}
        isEmpty={({ modes }) => modes.length === 0}
        empty={<EmptyState compact text={t('ai_aiSettingsEmptyPlaceholder')} />}
      >
        {({ modes, saved }) => <RiskForm modes={modes} saved={saved} onSaved={onSaved} />}
      </LoadState>
    </div>
  );
}

/** How much the assistant's plans may risk. */
export const openRiskSettings = () =>
  openSheet<void>({
    title: l10nTranslate('ai_aiSettings'),
    content: (close) => <RiskSettings onSaved={() => close(undefined)} />,
  });
