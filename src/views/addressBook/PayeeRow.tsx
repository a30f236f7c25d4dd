import { type KnownPayee, namedPayee } from '@/data/addressBook';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Tag } from '@/ui-kit/Tag/Tag';
import { EntryRow } from './AddressRow';
import { CONTACT_TEXTS } from './ContactField';

interface PayeeRowProps {
  payee: KnownPayee;
  onClick?: () => void;
  onEdit: () => void;
  onDelete: () => void;
}

export function PayeeRow({ payee, ...row }: PayeeRowProps) {
  const t = useText();
  const { nickname, remark, avatarUrl, isTrusted, kind } = payee;
  return (
    <EntryRow {...row} leading={<Avatar source={avatarUrl} name={nickname || '?'} />}>
      <span className="flex flex-wrap items-center gap-x-2 gap-y-1 font-medium text-14">
        <bdi className="wrap-anywhere line-clamp-2">
          {remark ? `${remark} (${nickname})` : nickname}
        </bdi>
        {isTrusted && <Tag tone="success">{t('assets_addressVerifyFree')}</Tag>}
      </span>
      <span className="wrap-anywhere mt-1 line-clamp-2 text-12 text-secondary">
        <bdi dir="ltr">{namedPayee(payee)}</bdi> ({t(CONTACT_TEXTS[kind].name)})
      </span>
    </EntryRow>
  );
}
