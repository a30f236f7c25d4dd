import { useQuery } from '@tanstack/react-query';
import { Apple, Link2 } from 'lucide-react';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { GoogleMark, TelegramMark } from '@/views/auth';
import { type LinkedAccount, linkedAccountsQuery } from '../linked/linkedAccounts';
import { canBeLinked, toggleAccountLink } from '../linked/toggleAccountLink';

function ServiceMark({ type }: { readonly type: string }) {
  if (type === 'GOOGLE') return <GoogleMark size={32} />;
  if (type === 'TELEGRAM') return <TelegramMark size={32} />;
  return (
    <span className="grid size-8 shrink-0 place-items-center rounded-full bg-fill-strong">
      <Icon icon={type === 'APPLE' ? Apple : Link2} size={18} />
    </span>
  );
}

interface AccountRowProps {
  readonly linkedAccount: LinkedAccount;
  readonly onChange: () => void;
  readonly isBusy: boolean;
}

function AccountRow({ linkedAccount, onChange, isBusy }: AccountRowProps) {
  const t = useText();
  const { thirdLoginType, title, binding, account } = linkedAccount;
  const isPossible = canBeLinked(thirdLoginType);
  const state = isPossible ? 'mine_secureUnbinding' : 'mine_personalThirdBindUnsupported';
  const notLinkedText = binding === null ? '--' : t(state);
  return (
    <ListRow
      leading={<ServiceMark type={thirdLoginType} />}
      title={title ?? thirdLoginType}
      description={binding ? <bdi>{account}</bdi> : notLinkedText}
      action={
        <Button
          kind="tonal"
          size="small"
          fit="loose"
          label={t(binding ? 'mine_personalThirdBindUnbind' : 'mine_personalThirdBindBind')}
          onClick={isPossible && binding !== null && !isBusy ? onChange : undefined}
        />
      }
    />
  );
}

/** Lists the accounts of other services that can sign the user in. */
export function LinkedAccountsScreen() {
  const t = useText();
  const query = useQuery(linkedAccountsQuery);
  // The request itself blocks the page. The buttons stay disabled longer, until the list has been
  // reloaded.
  const { isBusy, run } = useBusy({ blocksPage: false });
  const change = (linkedAccount: LinkedAccount) =>
    run(async () => {
      await toggleAccountLink(linkedAccount);
      await query.refetch();
    });
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_personalThirdBind')} />}
      onRefresh={useReloadVisibleData()}
    >
      <p className="pt-4 text-12 text-secondary">{t('mine_personalThirdBindTips')}</p>
      <LoadState of={query} loading={<RowListSkeleton rows={3} />}>
        {(accounts) => (
          <SettingsGroup>
            {accounts.map((linkedAccount) => (
              <AccountRow
                key={linkedAccount.thirdLoginType}
                linkedAccount={linkedAccount}
                isBusy={isBusy}
                onChange={() => change(linkedAccount)}
              />
            ))}
          </SettingsGroup>
        )}
      </LoadState>
    </PageFrame>
  );
}
