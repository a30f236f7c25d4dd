import { Copy } from 'lucide-react';
import { useFeeLevel, vipNumberOf } from '@/data/membership';
import { push, SharedElement } from '@/navigation';
import type { UserInfo } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { EndArrow } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { VipTag } from '@/views/membership';
import { showAvatar } from './showAvatar';

/** The signed-in user. A tap on the avatar enlarges it, a tap on the header opens the profile. */
export function ProfileHeader({ user }: { readonly user: UserInfo }) {
  const t = useText();
  const level = useFeeLevel();
  const vip = level ? vipNumberOf(level) : null;
  const name = user.nickName || user.userAccount || '';
  const uid = user.id ?? '';
  return (
    <header className="relative flex items-center gap-3 py-2">
      <PressableSurface
        aria-label={t('mine_userProfile')}
        onClick={() => push('/userInfo')}
        className="absolute inset-0 rounded-xl"
      />
      <PressableSurface
        aria-label={t('mine_avatar')}
        onClick={({ currentTarget }) => showAvatar({ source: user.avatarUrl, name }, currentTarget)}
        className="rounded-full"
      >
        <SharedElement name={`avatar_${uid}`}>
          <Avatar source={user.avatarUrl} name={name} size={52} />
        </SharedElement>
      </PressableSurface>
      <div className="min-w-0 flex-1">
        <h1 className="wrap-anywhere line-clamp-2 font-bold text-18">{name}</h1>
        <div className="mt-1 flex flex-wrap items-center gap-x-2 gap-y-1">
          <span className="flex items-center gap-1 text-12 text-secondary tabular-nums">
            UID {uid}
            <IconButton
              icon={Copy}
              size="small"
              label={t('mine_copyUid')}
              onClick={() => copyAndConfirm(uid)}
            />
          </span>
          <PressableSurface
            aria-label={`${t('mine_userMyVipLevel')} VIP ${vip ?? '--'}`}
            onClick={() => push('/userMyVipLevelScreen')}
            className="touch-target flex rounded"
          >
            <VipTag level={vip} />
          </PressableSurface>
        </div>
      </div>
      <EndArrow size={18} className="text-tertiary" />
    </header>
  );
}
