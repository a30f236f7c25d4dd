import { pushUnlessCurrent } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';
import { usePlaceSpotOrder } from '../placing/usePlaceSpotOrder';
import { OrderFigures } from './OrderFigures';
import { PriceRow } from './PriceRow';
import { SideAndType, type SpotFormProps } from './SideAndType';
import { AmountInput, QuantityInput, VolumeInput } from './VolumeInputs';

interface OrderFormProps extends SpotFormProps {
  /** Whether the button beside the price can switch between limit and market order. */
  readonly switchesType?: boolean;
}

export function OrderForm({ form, switchesType = true }: OrderFormProps) {
  const t = useText();
  return (
    <div className="flex flex-col gap-2">
      {form.kind === 'bothSides' && <SideAndType form={form} />}
      <PriceRow form={form} switchesType={switchesType} />
      {form.isLimit ? <QuantityInput form={form} /> : <VolumeInput form={form} />}
      <PercentStepSlider
        label={t('trade_trackingRatio')}
        value={form.balancePercent}
        onChange={form.setBalancePercent}
        colour={form.isBuy ? 'rise' : 'fall'}
      />
      {/* Takes the place of the missing field, so that the order book beside the form keeps its height. */}
      {form.isLimit ? <AmountInput form={form} /> : <div className="h-11" />}
      <OrderFigures form={form} />
      <div className="mt-auto pt-1">
        <OrderButton form={form} />
      </div>
    </div>
  );
}

/** Places the order, or opens the sign-in page for users who aren't signed in. */
function OrderButton({ form }: SpotFormProps) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const { place, isPlacing, waitsForTaps } = usePlaceSpotOrder(form);
  const { isBuy, base } = form;
  if (!isSignedIn) {
    return (
      <Button
        kind="outlined"
        label={t('trade_loginTitle')}
        onClick={() => pushUnlessCurrent('/login')}
      />
    );
  }
  return (
    <Button
      kind={isBuy ? 'rise' : 'fall'}
      label={t(isBuy ? 'trade_buyWithCoin' : 'trade_sellWithCoin', { coin: base })}
      loading={isPlacing || waitsForTaps}
      loadingButTappable={waitsForTaps}
      onClick={place}
    />
  );
}
