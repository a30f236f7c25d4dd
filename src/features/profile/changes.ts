import { uaTime } from '@/data/security';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import { findDeletedFaces, findProfile, findUploadedFace } from './profile.lookUp';
import type { Face } from './queries';

/** The exchange allows one change a day, and looks at each before others see it. */
export const renaming = (nickname: string): Action<unknown> => ({
  key: 'nickname',
  path: '/spot/api/user/nickname_update',
  body: { nickname, uaTime: uaTime() },
  read: anything,
  find: findProfile({ part: 'nickName', value: nickname.trim() }),
});

const face = { key: 'avatar', read: anything };

export const choosingFace = (avatarUrl: string): Action<unknown> => ({
  ...face,
  path: '/spot/api/user/modifyAvatarUrl',
  body: { avatarUrl },
  find: findProfile({ part: 'avatarUrl', value: avatarUrl }),
});

export const deletingFaces = (faces: readonly Face[]): Action<unknown> => ({
  ...face,
  path: '/spot/api/user/deleteAvatar',
  body: { ids: faces.map(({ id }) => id) },
  find: findDeletedFaces({ deleted: faces.map(({ avatarUrl }) => avatarUrl) }),
});

/** `faces` are the user's own pictures until now. */
export function uploadingFace(photo: File, faces: readonly Face[]): Action<unknown> {
  const body = new FormData();
  body.append('file', photo);
  return {
    ...face,
    path: '/spot/api/user/uploadAvatar',
    body,
    find: findUploadedFace({ known: faces.map(({ avatarUrl }) => avatarUrl) }),
  };
}
