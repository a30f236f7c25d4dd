/*
 * Chooses the dialog that comes before a coupon's activation. A check listed in `REFUSALS` is
 * explained and ends with false, `normal` leads to a plain question, and the remaining results
 * warn that trial funds in use will be replaced. The caller supplies the check and the funds in
 * use, and does the activating itself.
 */
import { TriangleAlert } from 'lucide-react';
import { formatDecimal } from '@/lib/numbers';
import type { ActivationCheck } from '@/lib/rewards';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import type { Coupon } from '../Coupon';
import { kindText, valueText } from '../couponTexts';
import { CouponCover } from '../list/CouponCover';
import type { FundsInUse } from './fundsInUse';

/**
 * A check without an entry lets the user go on to a question. A new check that rules out
 * activation needs an entry here, or else the user is offered the replacement.
 */
const REFUSALS: Readonly<Partial<Record<ActivationCheck, string>>> = {
  hasDeductionCoupon: 'growth_trialHasDeductionCoupon',
  insufficientFuturesBalance: 'growth_trialInsufficientBalance',
  hasFrozenTrialPosition: 'growth_trialFrozenActivate',
};

const warning = <Icon icon={TriangleAlert} size={56} className="text-warning" />;

/**
 * Asks the user to confirm the activation, and shows what they would lose. Returns whether they
 * agree. If the coupon can't be activated, explains why and returns false.
 */
export async function confirmActivation(
  coupon: Coupon,
  check: ActivationCheck,
  inUse: FundsInUse | null,
): Promise<boolean> {
  const cover = (
    <div className="w-44">
      <CouponCover coupon={coupon} />
    </div>
  );
  const refusal = REFUSALS[check];
  if (refusal) {
    // A frozen position gets the warning picture, a title and its own button text; the other
    // refusals show the coupon. The answer is ignored, as there is nothing to agree to.
    const isFrozen = check === 'hasFrozenTrialPosition';
    await confirm({
      image: isFrozen ? warning : cover,
      title: isFrozen ? l10nTranslate('growth_trialInUseTitle') : undefined,
      message: l10nTranslate(refusal),
      confirmText: l10nTranslate(isFrozen ? 'common_iKnow' : 'growth_confirm'),
    });
    return false;
  }
  const buttons = {
    confirmText: l10nTranslate('growth_confirmActiveBtn'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
  } as const;
  if (check === 'normal') {
    // This text is inserted into the next one, so a trial coupon of 50 is described with "50 USDT"
    // and its kind inside the question.
    const type = l10nTranslate('growth_couponWorth', {
      value: `${valueText(coupon)} USDT`,
      kind: kindText(coupon),
    });
    const message = l10nTranslate('growth_confirmActive', { type });
    // Only an explicit true counts as consent, so closing the dialog in another way doesn't
    // activate anything.
    return (await confirm({ ...buttons, image: cover, message })) === true;
  }
  // If the amount is unknown, the warning still appears, with "--" instead of a number.
  const remain = inUse?.remaining ? formatDecimal(inUse.remaining, 2) : '--';
  // Agreeing costs the user the remaining trial funds, so a stray tap beside the dialog doesn't
  // close it.
  const choice = await confirm({
    ...buttons,
    image: warning,
    title: l10nTranslate('growth_trialInUseTitle'),
    message: l10nTranslate('growth_trialReplaceConfirm', { remain }),
    closesOnTapOutside: false,
  });
  return choice === true;
}
