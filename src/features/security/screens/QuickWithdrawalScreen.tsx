import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Zap } from 'lucide-react';
import { formatWholeUsdt, quickWithdrawalSettingsQuery } from '@/data/withdrawals';
import { push } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { l10nTranslate, useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { changeQuickWithdrawal, requireAuthenticator } from '../quick/quickWithdrawal';

/**
 * Asks the user to confirm that quick withdrawal is turned on. Shows the limit that was set
 * earlier, if any, as the page hides it while the setting is off.
 */
async function confirmTurnOn(limit: string | null): Promise<boolean> {
  const limitText =
    limit && `${l10nTranslate('mine_secureQuickWithdrawalLimit')}: ${formatWholeUsdt(limit)}`;
  const agrees = await confirm({
    title: l10nTranslate('mine_secureQuickWithdrawal'),
    message: [limitText, l10nTranslate('mine_secureQuickWithdrawalTip1')]
      .filter(Boolean)
      .join('\n'),
    cancelText: l10nTranslate('common_cancel'),
  });
  return agrees === true;
}

/**
 * Page for quick withdrawal: small amounts can be sent to trusted addresses without verification.
 */
export function QuickWithdrawalScreen() {
  const t = useText();
  const client = useQueryClient();
  const query = useQuery(quickWithdrawalSettingsQuery);
  // The request itself blocks the page. The switch stays disabled longer, until the setting has
  // been reloaded or the response to turning it off is late.
  const { isBusy, run } = useBusy({ blocksPage: false });
  const switchQuickWithdrawal = (isOn: boolean, limit: string | null, choices: readonly string[]) =>
    run(async () => {
      if (isOn) {
        if (!(await requireAuthenticator(isOn))) return;
        // Choosing a limit also turns the setting on. If the exchange offers none to choose from,
        // it uses its own.
        if (!limit && choices.length > 0) {
          push('/securityWithdrawalSetting');
          return;
        }
        if (!(await confirmTurnOn(limit))) return;
      }
      await new Promise<void>((enableSwitch) => {
        void changeQuickWithdrawal(client, { isOn, limit }, enableSwitch)
          .then(() => query.refetch())
          .finally(enableSwitch);
      });
    });
  return (
    <PageFrame
      onRefresh={useReloadVisibleData()}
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
                  {formatWholeUsdt(perDay)}
                </bdi>
              </p>
            </div>
            <SettingsGroup note={t('mine_secureQuickWithdrawalTip')}>
              <ListRow
                title={t('mine_secureQuickWithdrawalLimit')}
                value={isOn ? formatWholeUsdt(perWithdrawal) : t('mine_secureNotSet')}
                onClick={() => push('/securityWithdrawalSetting')}
              />
              <SwitchRow
                title={t('mine_secureQuickWithdrawal')}
                checked={isOn}
                disabled={isBusy}
                onChange={(shouldBeOn) => switchQuickWithdrawal(shouldBeOn, perWithdrawal, choices)}
              />
            </SettingsGroup>
          </>
        )}
      </LoadState>
    </PageFrame>
  );
}
