import { integer, orElse, type Reader, textForm } from '@/lib/read';
import { page } from '../PageRow';
import { handed } from '../readers';

const passphrase: Reader<string | null> = (value) => textForm(value).trim() || null;

/** Notices and red packets. */
export const noticePages = {
  '/noticeListScreen': page({}),
  '/noticeDetailsScreen': page({ needs: { notice: handed('notice') } }),
  '/redpackScreen': page({ signIn: true, takes: { passphrase: orElse(passphrase, null) } }),
  /** To where the link of a packet leads, on the web site as in the app. */
  '/assets/red-packet': page({
    signIn: true,
    takes: { code: orElse(passphrase, null) },
    inAddress: true,
  }),
  '/redpackCreateScreen': page({ signIn: true }),
  '/redpackRecordsScreen': page({
    signIn: true,
    takes: { initialIndex: orElse(integer, 0) },
    inAddress: true,
  }),
};
