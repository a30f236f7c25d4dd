import { Bell } from 'lucide-react';
import { useUnreadCount } from '@/data/unreadMessages';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';

/** The inbox, with a dot while something in it is unread. */
export function MessagesButton() {
  const t = useText();
  const unread = useUnreadCount();
  return (
    <span className="relative">
      <IconButton
        icon={Bell}
        label={t('home_messages', { count: unread })}
        onClick={() => push('/messageCenter')}
      />
      {unread > 0 && (
        <span className="pointer-events-none absolute end-0 top-0 size-2 rounded-full border-2 border-page bg-danger" />
      )}
    </span>
  );
}
