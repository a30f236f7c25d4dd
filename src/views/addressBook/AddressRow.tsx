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
import { useCoinOf } from './useCoinOf';

interface EntryRowProps {
  /** Before the entry: a tick, an avatar. */
  leading?: ReactNode;
  children: ReactNode;
  onClick?: (() => void) | undefined;
  /** Without them there is no menu. */
  onEdit?: (() => void) | undefined;
  onDelete?: (() => void) | undefined;
}

/** A line of an address book: what it says is tapped, a menu beside it changes it. */
export function EntryRow({ leading, children, onClick, onEdit, onDelete }: EntryRowProps) {
  const t = useText();
  const look = 'flex min-w-0 flex-1 items-center gap-3 py-3 text-start';
  return (
    <div className="flex items-center gap-2 border-b">
      {onClick ? (
        <PressableSurface onClick={onClick} className={look}>
          {leading}
          <span className="block min-w-0 flex-1">{children}</span>
        </PressableSurface>
      ) : (
        <div className={look}>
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

interface AddressRowProps extends Omit<EntryRowProps, 'children'> {
  address: KnownAddress;
  /** Nothing can be sent on its network now. */
  isClosed?: boolean;
  /** What the row is about, where several coins stand in one list. */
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
  return (
    <EntryRow {...row} {...(entry.id && { onEdit, onDelete })}>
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
    </EntryRow>
  );
}

function CoinName({ address }: Pick<AddressRowProps, 'address'>) {
  const coin = useCoinOf(address);
  return <bdi>{useCoinLabel(coin || address.symbol.trim())}</bdi>;
}
