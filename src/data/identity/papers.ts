import { optional, record, text } from '@/lib/read';
import { log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { currentSession, papersKey } from '@/session';

const words = optional(text, '');

const readPapers = record({
  /** Such as "DE", with its dial code, "+49". */
  countryCode: words,
  numberCode: words,
  /** "0" to "3". */
  certificateType: words,
  certificateNumber: words,
  /** The whole name, where it is written as one. */
  userName: words,
  /** The exchange wants the given name here and the family name in `name`. */
  familyName: words,
  name: words,
  firstPhoto: words,
  secondPhoto: words,
  thirdPhoto: words,
});

/** What a user tells the exchange of their identity card or passport. Never log one. */
export type Papers = ReturnType<typeof readPapers>;

/** What the user has typed before; it leaves the device together with the account. */
export function keptPapers(): Papers {
  const { uid } = currentSession();
  try {
    return readPapers(JSON.parse((uid && secureStore().get(papersKey(uid))) || '{}') ?? {});
  } catch {
    // The error's own message would quote them.
    log.error('stored papers can’t be read');
    return readPapers({});
  }
}

export function keepPapers(papers: Papers) {
  const { uid } = currentSession();
  if (uid) void secureStore().set(papersKey(uid), JSON.stringify(papers));
}
