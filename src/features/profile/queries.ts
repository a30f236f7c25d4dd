import { queryOptions } from '@tanstack/react-query';
import { integerOrZero, lenientList, orElse, record, text, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get, soonForgotten } from '@/net/http';

const words = orElse(text, null);

const readContact = record({
  /** 1 while the exchange masks what it tells. */
  showInfo: integerOrZero,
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
  ...soonForgotten,
  queryKey: ['mine', 'contact'],
  queryFn: () => fetchContact(true).then(dataOrThrow<Contact>),
});

const readFaces = orElse(lenientList(record({ avatarUrl: text, id: textOrEmpty })), []);

export type Face = ReturnType<typeof readFaces>[number];

const NO_FACES: readonly Face[] = [];

export const fetchFaces = async (signal?: AbortSignal) =>
  dataOrThrow(
    await get('/spot/api/user/avatars', {
      read: record({ defaultAvatars: readFaces, customAvatars: readFaces }),
      ...(signal && { signal }),
    }),
    { defaultAvatars: NO_FACES, customAvatars: NO_FACES },
  );

export const facesQuery = queryOptions({
  queryKey: ['mine', 'faces'],
  staleTime: 0,
  queryFn: ({ signal }) => fetchFaces(signal),
});
