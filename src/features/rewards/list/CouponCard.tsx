/*
 * Draws one coupon as a card with its value, kind, status, validity, deduction and remaining
 * amount, a link to its rules, and a button. The tag, the button's label and the fading of the
 * cover all follow from the coupon's status. With an unknown status, the tag and the button are
 * left out and the cover is faded. The card doesn't send anything for the button: it calls
 * `onUse`, and the parent reports progress through `isBusy`.
 */
import { CalendarDays, CircleHelp, type LucideIcon, Percent, WalletMinimal } from 'lucide-react';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { Tag } from '@/ui-kit/Tag/Tag';
import { type Coupon, couponStatus, hasUsableStatus } from '../Coupon';
import { kindText, STATUS_DISPLAYS, validityText } from '../couponTexts';
import { showCouponRules } from '../use/showCouponRules';
import { CouponCover } from './CouponCover';

interface CouponCardProps {
  readonly coupon: Coupon;
  readonly isBusy: boolean;
  /**
   * The same callback serves each usable status, though the label changes between activating,
   * trading and claiming. The receiver has to tell these cases apart by the coupon itself.
   */
  readonly onUse: () => void;
}

/**
 * `bdi` isolates the text, so that dates and amounts keep their order within a right-to-left
 * layout.
 */
const Line = ({ icon, children }: { icon: LucideIcon; children: string }) => (
  <p className="flex gap-1.5 text-11 text-secondary tabular-nums">
    <Icon icon={icon} size={13} className="mt-px shrink-0 text-tertiary" />
    <span className="wrap-anywhere min-w-0">
      <bdi>{children}</bdi>
    </span>
  </p>
);

/** Prevents line breaks within a date, by adding a word joiner after each hyphen. */
const preventLineBreaks = (text: string) => text.replaceAll('-', '-\u2060');

export function CouponCard({ coupon, isBusy, onUse }: CouponCardProps) {
  const t = useText();
  const status = couponStatus(coupon);
  // Null exactly if the status is unknown, as the table covers each `CouponStatus`.
  const display = status && STATUS_DISPLAYS[status];
  // Also true for a coupon that is still to be claimed. It isn't enough to enable the button: a
  // request needs the coupon's id, so `onUse` is withheld if the id is empty.
  const isUsable = hasUsableStatus(coupon);
  // Only null falls back to the full value. With a value of 50, a remainder of null shows 50, but
  // a remainder of 0 shows 0, as the coupon is used up. If both are null, the card shows "--".
  const remaining = coupon.remainAmount ?? coupon.couponValue;
  return (
    <Card className="space-y-2.5 p-2.5">
      <div className={isUsable ? '' : 'opacity-40'}>
        <CouponCover coupon={coupon} />
      </div>
      <div className="flex flex-wrap items-center gap-1.5">
        <h3 className="min-w-0 font-bold text-14">
          <ShrinkText wraps min={10}>
            {kindText(coupon)}
          </ShrinkText>
        </h3>
        {display && <Tag tone={display.tone}>{t(display.name)}</Tag>}
      </div>
      <div className="space-y-1.5">
        <Line icon={CalendarDays}>{preventLineBreaks(validityText(coupon))}</Line>
        <Line icon={Percent}>{t('growth_deduct', { percent: coupon.activeRate ?? '--' })}</Line>
        <Line
          icon={WalletMinimal}
        >{`${remaining === null ? '--' : formatDecimal(remaining, 2)} USDT`}</Line>
      </div>
      <PressableSurface
        onClick={() => void showCouponRules(coupon)}
        className="touch-target flex w-full items-center gap-1 border-t pt-2.5 text-11 text-accent"
      >
        <Icon icon={CircleHelp} size={12} />
        {t('growth_useRule')}
      </PressableSurface>
      {display && (
        <Button
          size="small"
          kind={status === 'init' || status === 'pendingReceive' ? 'accent' : 'filled'}
          label={t(display.action)}
          loading={isBusy}
          onClick={isUsable && coupon.id ? onUse : undefined}
        />
      )}
    </Card>
  );
}
