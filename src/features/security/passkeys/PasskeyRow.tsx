/*
 * Shows one passkey with its name, the date it was added, and buttons to rename and remove it. The
 * row changes nothing itself: both buttons only call back to the list's owner.
 */
import { KeyRound, Pencil, Trash2 } from 'lucide-react';
import { formatDate, parseDateTime } from '@/lib/dates';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import type { Passkey } from './passkeysQuery';

interface PasskeyRowProps {
  passkey: Passkey;
  onRename: () => void;
  onRemove: () => void;
}

/**
 * Renders an `li`, so it belongs inside a list. A passkey whose name is null or undefined is shown
 * as unnamed, and long names are cut after one line.
 */
export function PasskeyRow({ passkey, onRename, onRemove }: PasskeyRowProps) {
  const t = useText();
  const added = formatDate(parseDateTime(passkey.ctime));
  return (
    <li className="rounded-xl border border-line">
      <ListRow
        leading={<Icon icon={KeyRound} size={20} className="text-accent" />}
        title={<span className="line-clamp-1">{passkey.name ?? t('mine_passkeyUnnamed')}</span>}
        description={t('mine_passkeyAddedAt', { time: added })}
        action={
          <span className="flex gap-3">
            <IconButton icon={Pencil} label={t('mine_passkeyRenameTitle')} onClick={onRename} />
            <IconButton icon={Trash2} label={t('kit_delete')} onClick={onRemove} />
          </span>
        }
      />
    </li>
  );
}
