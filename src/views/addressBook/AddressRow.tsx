/*
 * Lays out one line of an address book list: the entry, then an optional menu. The generic row
 * knows nothing about addresses, so payee rows reuse it, while the address row fills it with
 * network, address, memo and remark. Nothing here keeps state of its own: taps and menu choices go
 * to the callbacks of the caller.
 */
import { Ellipsis } from 'lucide-react';
import type { ReactNode } from 'react';
import type { KnownAddress } from '@/data/addressBook';
import { useCoinLabel } from '@/data/assets/display';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PopupMenu } from '@/ui-kit/PopupMenu/PopupMenu';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Tag } from '@/ui-kit/Tag/Tag';
import { AddressText } from './AddressText';
import { TrustMark } from './trust';
import { useCoinOfAddress } from './useCoinOfAddress';

interface AddressBookRowProps {
  /** Displayed before the entry: a check mark, an avatar. */
  leading?: ReactNode;
  children: ReactNode;
  onClick?: (() => void) | undefined;
  /** Without these callbacks, the row has no menu. */
  onEdit?: (() => void) | undefined;
  /**
   * The menu needs both callbacks; with only one of them it isn't rendered.
   */
  onDelete?: (() => void) | undefined;
}

/**
 * Row of an address book. A tap on the entry calls `onClick`; the menu beside it edits or deletes
 * the entry.
 */
export function AddressBookRow({
  leading,
  children,
  onClick,
  onEdit,
  onDelete,
}: AddressBookRowProps) {
  const t = useText();
  // Shared by the pressable and the plain variant, so that entries line up in both. `min-w-0` lets
  // the entry shrink below the width of its content, so long text wraps instead of pushing the
  // menu out.
  const className = 'flex min-w-0 flex-1 items-center gap-3 py-3 text-start';
  // The menu is a sibling of the pressable surface, so a tap on its button doesn't reach
  // `onClick`. The content of a pressable row lands in a `span`, so children should be inline
  // elements, not a `div`.
  return (
    <div className="flex items-center gap-2 border-b">
      {onClick ? (
        <PressableSurface onClick={onClick} className={className}>
          {leading}
          <span className="block min-w-0 flex-1">{children}</span>
        </PressableSurface>
      ) : (
        <div className={className}>
          {leading}
          <div className="min-w-0 flex-1">{children}</div>
        </div>
      )}
      {onEdit && onDelete && (
        <PopupMenu
          trigger={
            <IconButton
              icon={Ellipsis}
              label={t('common_more')}
              onClick={() => {}}
              className="-me-1 text-secondary"
            />
          }
          entries={[
            { label: t('assets_edit'), onSelect: onEdit },
            { label: t('assets_delete'), onSelect: onDelete, danger: true },
          ]}
        />
      )}
    </div>
  );
}

interface AddressRowProps extends Omit<AddressBookRowProps, 'children'> {
  address: KnownAddress;
  /** Whether withdrawals on the network of this address are currently suspended. */
  isClosed?: boolean;
  /** Whether to show the coin, for lists with addresses for several coins. */
  showsCoin?: boolean;
}

export function AddressRow({
  address: entry,
  isClosed = false,
  showsCoin = false,
  onEdit,
  onDelete,
  ...row
}: AddressRowProps) {
  const t = useText();
  const { chain, symbol, address, memo, remark, isTrusted } = entry;
  // An empty `id` makes the spread add nothing, so the row has no menu even if callbacks were
  // passed. A closed network only adds a tag and dims the address; `onClick` still works.
  return (
    <AddressBookRow {...row} {...(entry.id && { onEdit, onDelete })}>
      <span className="flex flex-wrap items-center gap-x-2 gap-y-1 font-medium text-14">
        {showsCoin && <CoinName address={entry} />}
        <bdi className={showsCoin ? 'font-normal text-12 text-secondary' : ''}>
          {chain || symbol}
        </bdi>
        {isClosed && <Tag tone="warning">{t('assets_dwNotWithdraw')}</Tag>}
        {isTrusted && <TrustMark />}
      </span>
      <span className={`mt-1.5 block ${isClosed ? 'opacity-50' : ''}`}>
        <AddressText text={address} />
        {memo && (
          <span className="wrap-anywhere mt-1 block text-12">
            Memo: <bdi dir="ltr">{memo}</bdi>
          </span>
        )}
        <span className="wrap-anywhere mt-1 line-clamp-2 text-12 text-secondary">
          {t('common_remark')}: {remark || '--'}
        </span>
      </span>
    </AddressBookRow>
  );
}

/**
 * A separate component, so that the hooks for the coin only run in rows that show it.
 */
function CoinName({ address }: Pick<AddressRowProps, 'address'>) {
  const coin = useCoinOfAddress(address);
  // While the coin is still "", the trimmed symbol stands in: coin "" and symbol " ABC " first
  // give "ABC".
  return <bdi>{useCoinLabel(coin || address.symbol.trim())}</bdi>;
}
