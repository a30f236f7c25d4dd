import { flag, text } from '@/lib/read';
import { page } from '../PageDefinition';
import { passedObject } from '../readers';

const signIn = true;
/** Passes only the ID of the lead trader, as other data would become outdated. */
const leaderPage = { signIn, needs: { uid: text }, argumentsInUrl: true };

const product = { needs: { productId: text }, argumentsInUrl: true };
const position = { needs: { positionId: text }, argumentsInUrl: true };

/** Copy trading and earn products. */
export const investPages = {
  '/futuresCopyTradingMainScreen': page({ signIn }),
  '/futuresCopyTraderHomeScreen': page(leaderPage),
  /** Returns `true` if the user has started copying. */
  '/futuresCopierEditCopyScreen': page({ ...leaderPage, returns: flag }),
  /** Returns `true` if the user has stopped copying. */
  '/futuresCopierCurrentCopyDetailsScreen': page({ ...leaderPage, returns: flag }),
  '/futuresCopierHistoryCopyDetailsScreen': page(leaderPage),
  '/futuresCopyApplyTraderStep1': page({ signIn }),
  '/futuresCopyApplyTraderStep2': page({ signIn }),
  '/futuresCopyTraderSetting': page({ signIn }),
  '/futuresCopyEditPersonalInfo': page({ signIn }),

  '/earnHomeScreen': page({ signIn }),
  '/earnFaqScreen': page({ signIn }),
  '/earnCalculatorScreen': page({ signIn }),
  '/earnSubscribeScreen': page({ signIn, ...product }),
  '/earnSubscribeResultScreen': page({
    signIn,
    needs: { result: passedObject('earnSubscription') },
  }),
  '/earnPositionDetailScreen': page({ signIn, ...position }),
  '/earnPositionProductDetailScreen': page({ signIn, ...product }),
  '/earnPositionRedeemScreen': page({ signIn, ...position }),
  '/earnRedeemResultScreen': page({ signIn, needs: { result: passedObject('earnRedemption') } }),
  '/earnRedeemManageScreen': page({ signIn }),
  '/earnAutoSubscribeManageScreen': page({ signIn }),
};
