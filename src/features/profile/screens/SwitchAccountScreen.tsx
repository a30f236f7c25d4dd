import { ShieldCheck, Trash2, UsersRound } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useAccountTotals } from '@/data/assets/accounts';
import { push } from '@/navigation';
import {
  addAccount,
  MAX_ACCOUNTS,
  removeAccount,
  type SavedAccount,
  saveCurrentAccount,
  switchTo,
  useSavedAccounts,
} from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SwipeActionRow } from '@/ui-kit/SwipeActionRow/SwipeActionRow';
import { AccountCard } from '../accounts/AccountCard';

export function SwitchAccountScreen() {
  const t = useText();
  const { accounts, activeUid } = useSavedAccounts();
  const current = accounts.find(({ uid }) => uid === activeUid);
  const others = accounts.filter(({ uid }) => uid !== activeUid);
  const { data: totals } = useAccountTotals();
  // The cards show saved data. Save the current account's data now, and again when its balance has
  // loaded.
  useEffect(saveCurrentAccount, []);
  useEffect(() => {
    if (totals) saveCurrentAccount();
  }, [totals]);

  const add = accounts.length < MAX_ACCOUNTS ? addAccount : undefined;
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_switchAccount')} />}
      footer={<Button label={t('mine_switchAccountAdd')} onClick={add} />}
    >
      <div className="flex min-h-full flex-col gap-3 pt-3">
        {current && <AccountCard account={current} />}
        <Card className="overflow-clip">
          <ListRow
            leading={<Icon icon={ShieldCheck} size={20} className="text-secondary" />}
            title={t('mine_securityAccount')}
            onClick={() => push('/securityHome')}
          />
        </Card>
        <h2 className="mt-3 font-medium text-14">
          {t('mine_switchAccountOthers', { count: others.length })}
        </h2>
        {others.length > 0 ? <OtherAccounts accounts={others} /> : <NoOthers />}
      </div>
    </PageFrame>
  );
}

function OtherAccounts({ accounts }: { readonly accounts: readonly SavedAccount[] }) {
  const t = useText();
  const [openUid, setOpenUid] = useState<string | null>(null);
  return (
    <>
      {accounts.map((account) => (
        <SwipeActionRow
          key={account.uid}
          icon={Trash2}
          label={t('kit_delete')}
          open={openUid === account.uid}
          onOpenChange={(opens) => setOpenUid(opens ? account.uid : null)}
          onAction={() => removeAccount(account.uid)}
        >
          <AccountCard account={account} onChoose={() => switchTo(account.uid)} />
        </SwipeActionRow>
      ))}
      <p className="py-3 text-center text-12 text-tertiary">
        {t('mine_switchAccountMaxTip', { count: MAX_ACCOUNTS - 1 })}
      </p>
    </>
  );
}

function NoOthers() {
  const t = useText();
  return (
    <div className="flex flex-1 flex-col items-center justify-center gap-4 text-14 text-tertiary">
      <Icon icon={UsersRound} size={32} />
      <p className="wrap-anywhere max-w-full text-balance text-center">
        {t('mine_switchAccountNoOthers')}
      </p>
    </div>
  );
}
