import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { formatWholeUsdt, quickWithdrawalSettingsQuery } from '@/data/withdrawals';
import { usePage } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { TitledSection } from '@/ui-kit/TitledSection/TitledSection';
import { changeQuickWithdrawal } from '../quick/quickWithdrawal';

/** Page for choosing the limit of quick withdrawal, which also turns it on. */
export function QuickWithdrawalLimitScreen() {
  const t = useText();
  const client = useQueryClient();
  const { close } = usePage();
  const query = useQuery(quickWithdrawalSettingsQuery);
  const { isBusy, run } = useBusy();
  const [limit, setLimit] = useState('');
  const save = async () => {
    await changeQuickWithdrawal(client, { isOn: true, limit });
    // Updates the page below, even if the user has cancelled.
    void query.refetch();
    close();
  };
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
      bar={<NavigationBar title={t('mine_secureQuickWithdrawal')} />}
      footer={
        <Button
          label={t('mine_kycSubmit')}
          loading={isBusy}
          onClick={limit ? () => run(save) : undefined}
        />
      }
    >
      <div className="space-y-5 py-3">
        <TipsBar>{t('mine_secureQuickWithdrawalTip1')}</TipsBar>
        <LoadState of={query} isEmpty={({ choices }) => choices.length === 0}>
          {({ choices }) => (
            <TitledSection title={t('mine_secureQuickWithdrawalLimit')}>
              <div className="grid grid-cols-3 gap-2.5 pt-2">
                {choices.map((choice) => (
                  <ChoiceButton
                    key={choice}
                    selected={choice === limit}
                    onClick={() => setLimit(choice)}
                    className="min-h-11 rounded-lg border px-1 text-14 tabular-nums"
                  >
                    <bdi>{formatWholeUsdt(choice)}</bdi>
                  </ChoiceButton>
                ))}
              </div>
            </TitledSection>
          )}
        </LoadState>
      </div>
    </PageFrame>
  );
}
