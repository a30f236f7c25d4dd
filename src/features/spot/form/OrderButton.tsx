import { pushUnlessCurrent } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { usePlaceSpotOrder } from '../placing/usePlaceSpotOrder';
import type { FormProps } from './SideAndType';

/** Places the order; a guest signs in first. */
export function OrderButton({ form }: FormProps) {
  const t = useText();
  const isSignedIn = useIsSignedIn();
  const { place, isPlacing } = usePlaceSpotOrder(form);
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
      loading={isPlacing}
      onClick={place}
    />
  );
}
