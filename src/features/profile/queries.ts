import { queryOptions } from '@tanstack/react-query';
import { integerZeroIfMissing, lenientList, orElse, record, text, textOrEmpty } from '@/lib/read';
import { dataOrThrow, get, shortCacheTime } from '@/net/http';

const textOrUnknown = orElse(text, null);

const readContact = record({
  /** 1 if the exchange has masked the contact details, 0 if not, null if it sent something else. */
  showInfo: integerZeroIfMissing,
  mobileNumber: textOrUnknown,
  email: textOrUnknown,
});

/** Phone number and email address with which the account was registered, possibly masked. */
export type ContactDetails = ReturnType<typeof readContact>;

export const fetchContactDetails = (isMasked: boolean) =>
  get('/customer/api/user/show/info', {
    query: { showInfo: isMasked ? 1 : 0 },
    read: readContact,
  });

export const contactDetailsQuery = queryOptions({
  ...shortCacheTime,
  queryKey: ['mine', 'contact'],
  queryFn: () => fetchContactDetails(true).then(dataOrThrow<ContactDetails>),
});

const readAvatars = orElse(lenientList(record({ avatarUrl: text, id: textOrEmpty })), []);

export type AvatarPicture = ReturnType<typeof readAvatars>[number];

const NO_AVATARS: readonly AvatarPicture[] = [];

export const fetchAvatars = async (signal?: AbortSignal) =>
  dataOrThrow(
    await get('/spot/api/user/avatars', {
      read: record({ defaultAvatars: readAvatars, customAvatars: readAvatars }),
      ...(signal && { signal }),
    }),
    { defaultAvatars: NO_AVATARS, customAvatars: NO_AVATARS },
  );

export const avatarsQuery = queryOptions({
  queryKey: ['mine', 'faces'],
  staleTime: 0,
  queryFn: ({ signal }) => fetchAvatars(signal),
});
