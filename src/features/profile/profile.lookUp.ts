import { defineLookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { fetchAvatars } from './queries';

const shared = {
  title: () => l10nTranslate('sending_profile'),
  openRecords: () => push('/userInfo'),
  isSetting: true,
};

interface ProfileChange {
  readonly part: 'nickName' | 'avatarUrl';
  readonly value: string;
}

/** The exchange sends the nickname and the avatar with the user's data. */
export const profileLookUp = defineLookUp('profile', {
  ...shared,
  title: ({ part, value }: ProfileChange) =>
    titleWith(shared.title(), part === 'nickName' ? value : null),
  async find({ part, value }) {
    const { data: user } = await refreshSignedInUser();
    if (!user) throw new Error('Loading the user failed');
    return user[part] === value;
  },
});

/** `known` contains the URLs of the avatars uploaded before. */
export const uploadedAvatarLookUp = defineLookUp('uploadedFace', {
  ...shared,
  find: async ({ known }: { readonly known: readonly string[] }) =>
    (await fetchAvatars()).customAvatars.some(({ avatarUrl }) => !known.includes(avatarUrl)),
});

export const deletedAvatarsLookUp = defineLookUp('deletedFaces', {
  ...shared,
  find: async ({ deleted }: { readonly deleted: readonly string[] }) =>
    !(await fetchAvatars()).customAvatars.some(({ avatarUrl }) => deleted.includes(avatarUrl)),
});
