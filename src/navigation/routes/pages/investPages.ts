import { text } from '@/lib/read';
import { page } from '../PageRow';
import { handed } from '../readers';

const signIn = true;
const copy = { needs: { copy: handed('traderCopy') } };

/** Copy trading and earn products. */
export const investPages = {
  '/futuresCopyTradingMainScreen': page({ signIn }),
  '/futuresCopierCurrentCopyDetailsScreen': page(copy),
  '/futuresCopierHistoryCopyDetailsScreen': page(copy),
  '/futuresCopierEditCopyScreen': page(copy),
  '/futuresCopyApplyTraderStep1': page({}),
  '/futuresCopyApplyTraderStep2': page({}),
  '/futuresCopyTraderSetting': page({}),
  '/futuresCopyEditPersonalInfo': page({}),
  '/futuresCopyTraderHomeScreen': page({ needs: { trader: handed('leadTrader') } }),

  '/earnHomeScreen': page({ signIn }),
  '/earnFaqScreen': page({ signIn }),
  '/earnCalculatorScreen': page({ signIn }),
  '/earnSubscribeScreen': page({ signIn, needs: { product: handed('earnProduct') } }),
  '/earnSubscribeResultScreen': page({ signIn, needs: { result: handed('earnSubscription') } }),
  '/earnPositionDetailScreen': page({
    signIn,
    needs: { positionId: text },
    inAddress: true,
  }),
  '/earnPositionProductDetailScreen': page({ signIn }),
  '/earnPositionRedeemScreen': page({ signIn, needs: { position: handed('earnPosition') } }),
  '/earnRedeemResultScreen': page({ signIn, needs: { result: handed('earnRedemption') } }),
  '/earnRedeemManageScreen': page({ signIn }),
  '/earnAutoSubscribeManageScreen': page({ signIn }),
};
