import { integer, orElse, type Reader, scalarText } from '@/lib/read';
import { page } from '../PageDefinition';
import { passedObject } from '../readers';

const passphrase: Reader<string | null> = (value) => scalarText(value).trim() || null;

/** Notices and red packets. */
export const noticePages = {
  '/noticeListScreen': page({}),
  '/noticeDetailsScreen': page({ needs: { notice: passedObject('notice') } }),
  '/redpackScreen': page({ signIn: true, takes: { passphrase: orElse(passphrase, null) } }),
  /** Path in the links to red packets. The web site uses the same path. */
  '/assets/red-packet': page({
    signIn: true,
    takes: { code: orElse(passphrase, null) },
    argumentsInUrl: true,
  }),
  '/redpackCreateScreen': page({ signIn: true }),
  '/redpackRecordsScreen': page({
    signIn: true,
    takes: { initialIndex: orElse(integer, 0) },
    argumentsInUrl: true,
  }),
};
