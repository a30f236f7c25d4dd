import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Zap } from 'lucide-react';
import { quickWithdrawalQuery, wholeUsdt } from '@/data/withdrawals';
import { push } from '@/navigation';
import { useReloadShown } from '@/net/http';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { changeQuickWithdrawal, mayChangeQuickWithdrawal } from '../quick/quickWithdrawal';

/** The page names no limit while it is switched off: whoever switches it on reads the one that was set, if any. */
async function isLimitWanted(limit: string | null): Promise<boolean> {
  const figure =
    limit && `${l10nTranslate('mine_secureQuickWithdrawalLimit')}: ${wholeUsdt(limit)}`;
  const agrees = await confirm({
    title: l10nTranslate('mine_secureQuickWithdrawal'),
    message: [figure, l10nTranslate('mine_secureQuickWithdrawalTip1')].filter(Boolean).join('\n'),
    cancelText: l10nTranslate('common_cancel'),
  });
  return agrees === true;
}

/** Small sums to trusted addresses leave without a proof, if the user wants that. */
export function QuickWithdrawalScreen() {
  const t = useText();
  const client = useQueryClient();
  const query = useQuery(quickWithdrawalQuery);
  // What is sent holds the page; the switch also waits until it shows what holds now.
  const { isBusy, run } = useBusy({ holds: false });
  const turn = (isOn: boolean, limit: string | null, choices: readonly string[]) =>
    run(async () => {
      if (isOn) {
        if (!(await mayChangeQuickWithdrawal(isOn))) return;
        // Choosing a limit does both. Where there are none to choose from the exchange has its own.
        if (!limit && choices.length > 0) {
          push('/securityWithdrawalSetting');
          return;
        }
        if (!(await isLimitWanted(limit))) return;
      }
      await new Promise<void>((free) => {
        void changeQuickWithdrawal(client, { isOn, limit }, free)
          .then(() => query.refetch())
          .finally(free);
      });
    });
  return (
    <PageFrame
      onRefresh={useReloadShown()}
      bar={<NavigationBar title={t('mine_secureWithdrawAddressSafe')} />}
      footer={
        <Button
          kind="tonal"
          label={t('mine_secureAddressManger')}
          onClick={() => push('/dwAddressListScreen')}
        />
      }
    >
      <LoadState of={query}>
        {({ isOn, perDay, perWithdrawal, choices }) => (
          <>
            <div className="flex flex-col items-center gap-4 pt-8 pb-3 text-center">
              <span className="grid size-16 place-items-center rounded-full bg-accent/12 text-accent">
                <Icon icon={Zap} size={30} />
              </span>
              <p className="text-14 text-secondary">
                {t('mine_secureNoSecretLimit')}{' '}
                <bdi className="whitespace-nowrap font-medium text-primary">
                  {wholeUsdt(perDay)}
                </bdi>
              </p>
            </div>
            <SettingsList note={t('mine_secureQuickWithdrawalTip')}>
              <ListRow
                title={t('mine_secureQuickWithdrawalLimit')}
                value={isOn ? wholeUsdt(perWithdrawal) : t('mine_secureNotSet')}
                onClick={() => push('/securityWithdrawalSetting')}
              />
              <SwitchRow
                title={t('mine_secureQuickWithdrawal')}
                checked={isOn}
                disabled={isBusy}
                onChange={(wanted) => turn(wanted, perWithdrawal, choices)}
              />
            </SettingsList>
          </>
        )}
      </LoadState>
    </PageFrame>
  );
}
