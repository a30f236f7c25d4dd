import { integer, orElse, type Reader, textForm } from '@/lib/read';
import { page } from '../PageRow';
import { handed } from '../readers';

const passphrase: Reader<string | null> = (value) => textForm(value).trim() || null;

/** Notices and red packets. */
export const noticePages = {
  '/noticeListScreen': page({}),
  '/noticeDetailsScreen': page({ needs: { notice: handed('notice') } }),
  '/redpackScreen': page({ signIn: true, takes: { passphrase: orElse(passphrase, null) } }),
  '/redpackCreateScreen': page({ signIn: true }),
  '/redpackRecordsScreen': page({
    signIn: true,
    takes: { initialIndex: orElse(integer, 0) },
    inAddress: true,
  }),
};
