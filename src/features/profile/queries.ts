import { queryOptions } from '@tanstack/react-query';
import { uaTime } from '@/data/security';
import {
  anything,
  integerOrNull,
  lenientList,
  orElse,
  record,
  text,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';

const words = orElse(text, null);

const readContact = record({
  /** 1 while the exchange masks what it tells. */
  showInfo: integerOrNull,
  mobileNumber: words,
  email: words,
});

/** What the account was registered with, as far as the exchange shows it. */
export type Contact = ReturnType<typeof readContact>;

export const fetchContact = (isMasked: boolean) =>
  get('/customer/api/user/show/info', {
    query: { showInfo: isMasked ? 1 : 0 },
    read: readContact,
  });

export const contactQuery = queryOptions({
  queryKey: ['mine', 'contact'],
  queryFn: () => fetchContact(true).then(dataOrThrow<Contact>),
});

/** The exchange allows one change a day, and looks at each before others see it. */
export const sendNickname = (nickname: string) =>
  post('/spot/api/user/nickname_update', { body: { nickname, uaTime: uaTime() }, read: anything });

const readFaces = orElse(lenientList(record({ avatarUrl: text, id: textOrEmpty })), []);

export type Face = ReturnType<typeof readFaces>[number];

export const facesQuery = queryOptions({
  queryKey: ['mine', 'faces'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(
      await get('/spot/api/user/avatars', {
        read: record({ defaultAvatars: readFaces, customAvatars: readFaces }),
        signal,
      }),
    ),
});

export const chooseFace = (avatarUrl: string) =>
  post('/spot/api/user/modifyAvatarUrl', { body: { avatarUrl }, read: anything });

export const deleteFaces = (ids: readonly string[]) =>
  post('/spot/api/user/deleteAvatar', { body: { ids }, read: anything });

export function uploadFace(photo: File) {
  const body = new FormData();
  body.append('file', photo);
  return post('/spot/api/user/uploadAvatar', { body, read: anything });
}
