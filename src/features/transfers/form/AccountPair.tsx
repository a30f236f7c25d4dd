/*
 * Shows the source and the target of a transfer as two rows that open a chooser, with a swap
 * button laid over them. The route is owned by the parent: choosing and swapping only report
 * changes through onChange, and the new accounts come back as props. The only state kept here is
 * the count that turns the swap button.
 */
import { ArrowUpDown, ChevronRight } from 'lucide-react';
import { useState } from 'react';
import { ACCOUNTS } from '@/data/assets/accounts';
import type { AccountKind } from '@/lib/accountKinds';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import type { TransferAccounts } from '../useTransferAccounts';
import { chooseAccount } from './chooseAccount';
import type { TransferRoute } from './transferRoute';

interface AccountPairProps {
  accounts: TransferAccounts;
  route: TransferRoute;
  /**
   * Receives only the fields that change; the owner merges them into its current route.
   */
  onChange: (change: Partial<TransferRoute>) => void;
}

/** The two accounts of a transfer, and a button that swaps them. */
export function AccountPair({ accounts, route, onChange }: AccountPairProps) {
  const t = useText();
  // A count rather than a flag, so that the arrows keep turning the same way: 0, 180, then 360
  // degrees. A flag would turn them back on the second swap.
  const [swaps, setSwaps] = useState(0);
  const { from, to, coin } = route;
  // Hands the opposite end to the chooser as `other`. With spot to futures and end 'to', `other`
  // is 'spot' and `selected` is 'futures'; picking earn reports { to: 'earn' }. Nothing is
  // reported if the chooser returns undefined.
  const change = async (end: 'from' | 'to') => {
    const other = route[end === 'from' ? 'to' : 'from'];
    const next = await chooseAccount({ accounts, coin, other, selected: route[end] });
    if (next) onChange({ [end]: next });
  };
  // Both ends must go in one change. Of two calls, each would be merged into the route of this
  // render, and the second would undo the first.
  const swap = () => {
    setSwaps(swaps + 1);
    onChange({ from: to, to: from });
  };
  return (
    <Card className="relative px-4">
      <AccountRow label={t('assets_transferFrom')} account={from} onClick={() => change('from')} />
      <hr className="me-14 border-line" />
      <AccountRow label={t('assets_transferTo')} account={to} onClick={() => change('to')} />
      <span
        style={{ rotate: `${swaps * 180}deg` }}
        className="absolute end-4 top-1/2 -mt-4 transition-[rotate] duration-300"
      >
        <IconButton icon={ArrowUpDown} label={t('assets_swapAccounts')} filled onClick={swap} />
      </span>
    </Card>
  );
}

interface AccountRowProps {
  label: string;
  account: AccountKind;
  onClick: () => void;
}

function AccountRow({ label, account, onClick }: AccountRowProps) {
  const t = useText();
  const { icon, name } = ACCOUNTS[account];
  return (
    <PressableSurface
      aria-haspopup="dialog"
      onClick={onClick}
      className="flex min-h-14 w-full items-center gap-2 pe-12 text-start min-[360px]:gap-3"
    >
      <span className="w-11 shrink-0 text-12 text-secondary">{label}</span>
      <Icon icon={icon} size={20} className="text-accent" />
      <span className="min-w-0 font-bold text-14">{t(name)}</span>
      <Icon icon={ChevronRight} size={16} className="-ms-2 text-tertiary" />
    </PressableSurface>
  );
}
