import { flag, text } from '@/lib/read';
import { page } from '../PageRow';
import { handed } from '../readers';

const signIn = true;
/** By the number of a lead trader: what is known of him grows old. */
const ofLeader = { signIn, needs: { uid: text }, inAddress: true };

const product = { needs: { productId: text }, inAddress: true };
const position = { needs: { positionId: text }, inAddress: true };

/** Copy trading and earn products. */
export const investPages = {
  '/futuresCopyTradingMainScreen': page({ signIn }),
  '/futuresCopyTraderHomeScreen': page(ofLeader),
  // Whether the copy has begun, or ended.
  '/futuresCopierEditCopyScreen': page({ ...ofLeader, answers: flag }),
  '/futuresCopierCurrentCopyDetailsScreen': page({ ...ofLeader, answers: flag }),
  '/futuresCopierHistoryCopyDetailsScreen': page(ofLeader),
  '/futuresCopyApplyTraderStep1': page({ signIn }),
  '/futuresCopyApplyTraderStep2': page({ signIn }),
  '/futuresCopyTraderSetting': page({ signIn }),
  '/futuresCopyEditPersonalInfo': page({ signIn }),

  '/earnHomeScreen': page({ signIn }),
  '/earnFaqScreen': page({ signIn }),
  '/earnCalculatorScreen': page({ signIn }),
  '/earnSubscribeScreen': page({ signIn, ...product }),
  '/earnSubscribeResultScreen': page({ signIn, needs: { result: handed('earnSubscription') } }),
  '/earnPositionDetailScreen': page({ signIn, ...position }),
  '/earnPositionProductDetailScreen': page({ signIn, ...product }),
  '/earnPositionRedeemScreen': page({ signIn, ...position }),
  '/earnRedeemResultScreen': page({ signIn, needs: { result: handed('earnRedemption') } }),
  '/earnRedeemManageScreen': page({ signIn }),
  '/earnAutoSubscribeManageScreen': page({ signIn }),
};
