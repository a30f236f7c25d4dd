import { optional, record, text } from '@/lib/read';
import { log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { currentSession, identityDataKey } from '@/session';

const optionalText = optional(text, '');

const readIdentityData = record({
  /** For example "DE", with the dial code "+49" in `numberCode`. */
  countryCode: optionalText,
  numberCode: optionalText,
  /** Kind of document, from "0" to "3". */
  certificateType: optionalText,
  certificateNumber: optionalText,
  /** Full name, for countries where it is entered in one field. */
  userName: optionalText,
  /** The exchange expects the given name in `familyName`, and the family name in `name`. */
  familyName: optionalText,
  name: optionalText,
  firstPhoto: optionalText,
  secondPhoto: optionalText,
  thirdPhoto: optionalText,
});

/** Data of the user's identity card or passport. Must never be logged. */
export type IdentityData = ReturnType<typeof readIdentityData>;

/**
 * Returns the data that the user has entered before. They are deleted from the device when the user
 * signs out.
 */
export function loadIdentityData(): IdentityData {
  const { uid } = currentSession();
  try {
    return readIdentityData(
      JSON.parse((uid && secureStore().get(identityDataKey(uid))) || '{}') ?? {},
    );
  } catch {
    // Don't log the error: its message would contain personal data.
    log.error('Reading the stored identity data failed');
    return readIdentityData({});
  }
}

export function storeIdentityData(data: IdentityData) {
  const { uid } = currentSession();
  if (uid) void secureStore().set(identityDataKey(uid), JSON.stringify(data));
}
