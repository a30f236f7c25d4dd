import { deviceTime } from '@/data/security';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import { deletedAvatarsLookUp, profileLookUp, uploadedAvatarLookUp } from './profile.lookUp';
import type { AvatarPicture } from './queries';

/** The exchange allows one change per day, and reviews every new nickname. */
export const changeNicknameAction = (nickname: string): Action<unknown> => ({
  key: 'nickname',
  path: '/spot/api/user/nickname_update',
  body: { nickname, uaTime: deviceTime() },
  read: anything,
  lookUp: profileLookUp({ part: 'nickName', value: nickname.trim() }),
});

const avatarRequest = { key: 'avatar', read: anything };

export const chooseAvatarAction = (avatarUrl: string): Action<unknown> => ({
  ...avatarRequest,
  path: '/spot/api/user/modifyAvatarUrl',
  body: { avatarUrl },
  lookUp: profileLookUp({ part: 'avatarUrl', value: avatarUrl }),
});

export const deleteAvatarsAction = (avatars: readonly AvatarPicture[]): Action<unknown> => ({
  ...avatarRequest,
  path: '/spot/api/user/deleteAvatar',
  body: { ids: avatars.map(({ id }) => id) },
  lookUp: deletedAvatarsLookUp({ deleted: avatars.map(({ avatarUrl }) => avatarUrl) }),
});

/**
 * `avatars` are the avatars uploaded before. If the response is missing, a picture that isn't among
 * them shows that the upload went through.
 */
export function uploadAvatarAction(
  photo: File,
  avatars: readonly AvatarPicture[],
): Action<unknown> {
  const body = new FormData();
  body.append('file', photo);
  return {
    ...avatarRequest,
    path: '/spot/api/user/uploadAvatar',
    body,
    lookUp: uploadedAvatarLookUp({ known: avatars.map(({ avatarUrl }) => avatarUrl) }),
  };
}
