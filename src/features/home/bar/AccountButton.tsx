/*
 * A single button for both session states: it opens the personal page with or without a user, and
 * only the picture differs. The shared element's name contains the user id, so an element on
 * another page must use the same id to match.
 */
import { push, SharedElement } from '@/navigation';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

/** The user's avatar, or the app's logo if they aren't signed in, next to the name of the app. */
export function AccountButton() {
  const t = useText();
  const user = useUser();
  // An empty string also falls through: with nickName '' and an email, the email is used. Without
  // a user this is undefined, but then no avatar is rendered.
  const name = user?.nickName || user?.email || user?.userAccount;
  return (
    <PressableSurface
      onClick={() => push('/personal')}
      className="-ms-1 flex min-h-11 min-w-0 flex-1 items-center gap-3 rounded-full ps-1 text-start"
    >
      {user ? (
        <SharedElement name={`avatar_${user.id}`}>
          <Avatar source={user.avatarUrl || user.avatar} name={name} size={32} />
        </SharedElement>
      ) : (
        <span className="grid size-8 place-items-center">
          <BrandMark size={28} />
        </span>
      )}
      <ShrinkText className="font-semibold text-18">{t('common_appName')}</ShrinkText>
    </PressableSurface>
  );
}
