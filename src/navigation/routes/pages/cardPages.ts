/*
 * Declares the card pages as rows by path, which the route table merges with those of the other
 * features. Pages about one card or record get either the whole object or the card number as text
 * from their opener. Only the scenes page keeps its argument in the URL.
 */
import { flag, optional, scalarText, text } from '@/lib/read';
import { page } from '../PageDefinition';
import { passedObject } from '../readers';

const application = {
  signIn: true,
  takes: { application: optional(passedObject('cardApplication')) },
};
/**
 * The card is required and must be an object, so the page needs an opener that holds one; a path
 * alone can't supply it.
 */
const card = { needs: { card: passedObject('card') } };

/** Payment card, called "zIzav" in paths and links. */
export const cardPages = {
  '/zIzavScreen': page({ signIn: true }),
  '/zIzavHomePage': page({ signIn: true }),
  '/zIzavShopScreen': page({ signIn: true }),
  '/zIzavApplyScreen': page(application),
  '/zIzavB2bApplyScreen': page(application),
  '/zIzavB2cApplyScreen': page(application),
  '/zIzavDetailsScreen': page({ needs: { card: passedObject('cardDetails') } }),
  '/zIzavRechargeScreen': page(card),
  '/zIzavStatementScreen': page({ needs: { cardNo: text } }),
  '/zIzavRecordListScreen': page({
    needs: { cardNo: text },
    takes: { showRecharge: optional(flag, false) },
  }),
  '/zIzavRechargeRecordsListScreen': page({ needs: { cardNo: text } }),
  '/zIzavConsumeRecordDetailsScreen': page({ needs: { record: passedObject('cardPayment') } }),
  '/zIzavRechargeRecordDetailsScreen': page({ needs: { record: passedObject('cardTopUp') } }),
  '/zIzavScenesDetailsScreen': page({ needs: { index: scalarText }, argumentsInUrl: true }),
};
