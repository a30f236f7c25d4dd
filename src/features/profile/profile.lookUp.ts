import { lookUp, titleWith } from '@/data/sending';
import { push } from '@/navigation';
import { refreshSignedInUser } from '@/session';
import { l10nTranslate } from '@/texts';
import { fetchFaces } from './queries';

const shared = {
  title: () => l10nTranslate('sending_profile'),
  openRecords: () => push('/userInfo'),
  isSetting: true,
};

interface Wanted {
  readonly part: 'nickName' | 'avatarUrl';
  readonly value: string;
}

/** The exchange tells with the user what others see. */
export const findProfile = lookUp('profile', {
  ...shared,
  title: ({ part, value }: Wanted) => titleWith(shared.title(), part === 'nickName' ? value : null),
  async find({ part, value }) {
    const { data: user } = await refreshSignedInUser();
    if (!user) throw new Error('profile unknown');
    return user[part] === value;
  },
});

/** `known` are the user's own pictures before. */
export const findUploadedFace = lookUp('uploadedFace', {
  ...shared,
  find: async ({ known }: { readonly known: readonly string[] }) =>
    (await fetchFaces()).customAvatars.some(({ avatarUrl }) => !known.includes(avatarUrl)),
});

export const findDeletedFaces = lookUp('deletedFaces', {
  ...shared,
  find: async ({ deleted }: { readonly deleted: readonly string[] }) =>
    !(await fetchFaces()).customAvatars.some(({ avatarUrl }) => deleted.includes(avatarUrl)),
});
