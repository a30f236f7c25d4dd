import { push } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

export function AccountButton() {
  const t = useText();
  const user = useUser();
  const name = user?.nickName || user?.email || user?.userAccount;
  return (
    <PressableSurface
      onClick={() => push(user ? '/switchAccount' : '/login')}
      className="-ms-1 flex min-h-11 min-w-0 flex-1 items-center gap-2.5 rounded-full ps-1 text-start"
    >
      <Avatar source={user?.avatarUrl || user?.avatar} name={name} size={32} />
      <span className="truncate font-semibold text-16">{name ?? t('common_appName')}</span>
    </PressableSurface>
  );
}
