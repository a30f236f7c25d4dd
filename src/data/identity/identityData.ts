import { optional, record, text } from '@/lib/read';
import { log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { currentSession, identityDataKey } from '@/session';

const words = optional(text, '');

const readPapers = record({
  /** For example "DE", with the dial code "+49" in `numberCode`. */
  countryCode: words,
  numberCode: words,
  /** Kind of document, from "0" to "3". */
  certificateType: words,
  certificateNumber: words,
  /** Full name, for countries where it is entered in one field. */
  userName: words,
  /** The exchange expects the given name in `familyName`, and the family name in `name`. */
  familyName: words,
  name: words,
  firstPhoto: words,
  secondPhoto: words,
  thirdPhoto: words,
});

/** Data of the user's identity card or passport. Must never be logged. */
export type IdentityData = ReturnType<typeof readPapers>;

/**
 * Returns what the user has entered before. It is deleted from the device together with the
 * account.
 */
export function loadIdentityData(): IdentityData {
  const { uid } = currentSession();
  try {
    return readPapers(JSON.parse((uid && secureStore().get(identityDataKey(uid))) || '{}') ?? {});
  } catch {
    // Don't log the error: its message would contain personal data.
    log.error('Reading the stored identity data failed');
    return readPapers({});
  }
}

export function storeIdentityData(papers: IdentityData) {
  const { uid } = currentSession();
  if (uid) void secureStore().set(identityDataKey(uid), JSON.stringify(papers));
}
