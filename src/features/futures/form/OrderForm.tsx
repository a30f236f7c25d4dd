import type { Contract } from '@/data/futures/account';
import { pushUnlessCurrent } from '@/navigation';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { AvailableRow } from './AvailableRow';
import { OpenCloseSwitch } from './OpenCloseSwitch';
import { OrderOptions } from './OrderOptions';
import { PlaceOrderButton } from './PlaceOrderButton';
import { PriceInputs } from './PriceInputs';
import { QuantityInput } from './QuantityInput';
import { SettingsBar } from './SettingsBar';
import { TypeRow } from './TypeRow';
import { useFuturesOrderForm } from './useFuturesOrderForm';

export function OrderForm({ contract }: { readonly contract: Contract }) {
  const form = useFuturesOrderForm(contract);
  const isSignedIn = useIsSignedIn();
  return (
    <div className="flex flex-col gap-2">
      <SettingsBar form={form} />
      {!form.isOneWay && <OpenCloseSwitch form={form} />}
      <TypeRow form={form} />
      <PriceInputs form={form} />
      <QuantityInput form={form} />
      <AvailableRow form={form} />
      <OrderOptions form={form} />
      <div className="mt-auto space-y-3 pt-1">
        {isSignedIn ? (
          <>
            <PlaceOrderButton form={form} buys />
            <PlaceOrderButton form={form} buys={false} />
          </>
        ) : (
          <SignInButton />
        )}
      </div>
    </div>
  );
}

const SignInButton = () => (
  <Button
    kind="outlined"
    label={useText()('trade_loginTitle')}
    onClick={() => pushUnlessCurrent('/login')}
  />
);
