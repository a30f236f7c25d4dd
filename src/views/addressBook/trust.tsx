import { useQuery } from '@tanstack/react-query';
import { quickWithdrawalQuery, wholeUsdt } from '@/data/withdrawals';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { Tag } from '@/ui-kit/Tag/Tag';

const openQuickWithdrawal = () => void push('/securityWithdrawalHome');

/** Trusting a target spares the proof only with this switched on. Undefined while nobody knows. */
const useQuickWithdrawal = () => useQuery(quickWithdrawalQuery).data;

/** Beside a target to which small sums go without a proof. */
export function TrustMark() {
  const t = useText();
  return useQuickWithdrawal()?.isOn === false ? (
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

/** Lets small sums go to a target without a proof; where that takes more than this, it leads there. */
export function TrustSwitch(props: TrustSwitchProps) {
  const t = useText();
  const isOff = useQuickWithdrawal()?.isOn === false;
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
              onClick={openQuickWithdrawal}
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

/** Above a list in which targets are marked as trusted, as long as that alone changes nothing. */
export function TrustHint({ entries }: { entries: readonly { readonly isTrusted: boolean }[] }) {
  const isOff = useQuickWithdrawal()?.isOn === false;
  if (!isOff || !entries.some(({ isTrusted }) => isTrusted)) return null;
  return <QuickWithdrawalRow className="border-b" />;
}

/** Says whether small sums go to trusted targets without a proof, and leads to where that is set. */
export function QuickWithdrawalRow({ className }: { className?: string }) {
  const t = useText();
  const settings = useQuickWithdrawal();
  return (
    <ListRow
      title={t('mine_secureQuickWithdrawal')}
      value={
        settings && (settings.isOn ? wholeUsdt(settings.perWithdrawal) : t('mine_secureNotSet'))
      }
      onClick={openQuickWithdrawal}
      {...(className !== undefined && { className })}
    />
  );
}
