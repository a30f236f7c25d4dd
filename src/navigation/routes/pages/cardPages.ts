import { flag, optional, text, textForm } from '@/lib/read';
import { page } from '../PageRow';
import { handed } from '../readers';

const application = { signIn: true, takes: { application: optional(handed('cardApplication')) } };
const card = { needs: { card: handed('card') } };

/** The payment card. */
export const cardPages = {
  '/zIzavScreen': page({ signIn: true }),
  '/zIzavHomePage': page({ signIn: true }),
  '/zIzavShopScreen': page({ signIn: true }),
  '/zIzavApplyScreen': page(application),
  '/zIzavB2bApplyScreen': page(application),
  '/zIzavB2cApplyScreen': page(application),
  '/zIzavDetailsScreen': page({ needs: { card: handed('cardDetails') } }),
  '/zIzavRechargeScreen': page(card),
  '/zIzavStatementScreen': page({ needs: { cardNo: text } }),
  '/zIzavRecordListScreen': page({
    needs: { cardNo: text },
    takes: { showRecharge: optional(flag, false) },
  }),
  '/zIzavRechargeRecordsListScreen': page({ needs: { cardNo: text } }),
  '/zIzavConsumeRecordDetailsScreen': page({ needs: { record: handed('cardPayment') } }),
  '/zIzavRechargeRecordDetailsScreen': page({ needs: { record: handed('cardTopUp') } }),
  '/zIzavScenesDetailsScreen': page({ needs: { index: textForm }, inAddress: true }),
};
