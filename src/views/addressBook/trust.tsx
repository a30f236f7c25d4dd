import { useQuery } from '@tanstack/react-query';
import { formatWholeUsdt, quickWithdrawalSettingsQuery } from '@/data/withdrawals';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { Tag } from '@/ui-kit/Tag/Tag';

const openQuickWithdrawalSettings = () => void push('/securityWithdrawalHome');

/**
 * Settings for small withdrawals to trusted recipients, which need no verification while `isOn`.
 * Undefined until they are loaded.
 */
const useQuickWithdrawalSettings = () => useQuery(quickWithdrawalSettingsQuery).data;

/** Marks a recipient to whom small amounts can be sent without verification. */
export function TrustMark() {
  const t = useText();
  return useQuickWithdrawalSettings()?.isOn === false ? (
    <Tag>{t('assets_addressVerifyFreeOff')}</Tag>
  ) : (
    <Tag tone="success">{t('assets_addressVerifyFree')}</Tag>
  );
}

interface TrustSwitchProps {
  title: string;
  checked: boolean;
  onChange: (checked: boolean) => void;
}

/**
 * Switch that allows small withdrawals to a recipient without verification. If quick withdrawals
 * are off, it has no effect yet and links to their settings.
 */
export function TrustSwitch(props: TrustSwitchProps) {
  const t = useText();
  const isOff = useQuickWithdrawalSettings()?.isOn === false;
  return (
    <SwitchRow
      className=""
      {...props}
      description={
        isOff && (
          <>
            {t('assets_quickWithdrawalOff')}{' '}
            <button
              type="button"
              onClick={openQuickWithdrawalSettings}
              className="touch-target relative z-1 rounded-xs font-medium text-accent"
            >
              {t('assets_withdrawSecurityGoSetting')}
            </button>
          </>
        )
      }
    />
  );
}

/**
 * Displayed above a list with trusted recipients while quick withdrawals are off, as trusting them
 * has no effect then.
 */
export function TrustHint({ entries }: { entries: readonly { readonly isTrusted: boolean }[] }) {
  const isOff = useQuickWithdrawalSettings()?.isOn === false;
  if (!isOff || !entries.some(({ isTrusted }) => isTrusted)) return null;
  return <QuickWithdrawalRow className="border-b" />;
}

/** Shows up to which amount trusted recipients need no verification. A tap opens this setting. */
export function QuickWithdrawalRow({ className }: { className?: string }) {
  const t = useText();
  const settings = useQuickWithdrawalSettings();
  return (
    <ListRow
      title={t('mine_secureQuickWithdrawal')}
      value={
        settings &&
        (settings.isOn ? formatWholeUsdt(settings.perWithdrawal) : t('mine_secureNotSet'))
      }
      onClick={openQuickWithdrawalSettings}
      {...(className !== undefined && { className })}
    />
  );
}
