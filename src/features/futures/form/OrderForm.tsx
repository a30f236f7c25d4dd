/*
 * Lays out the order form of one contract. The view is built once here and passed down to each row
 * and to both order buttons, so they all render from the same state. Edits don't come back through
 * callbacks: rows such as the price and quantity inputs write to the form store.
 */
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
  const view = useFuturesOrderForm(contract);
  const isSignedIn = useIsSignedIn();
  // In one-way mode there is no choice between opening and closing, as an opposite order closes
  // the position. Signed-out users see the whole form, but one sign-in button takes the place of
  // the buy and sell buttons.
  return (
    <div className="flex flex-col gap-2">
      <SettingsBar view={view} />
      {!view.isOneWay && <OpenCloseSwitch view={view} />}
      <TypeRow view={view} />
      <PriceInputs view={view} />
      <QuantityInput view={view} />
      <AvailableRow view={view} />
      <OrderOptions view={view} />
      <div className="mt-auto space-y-3 pt-1">
        {isSignedIn ? (
          <>
            <PlaceOrderButton view={view} buys />
            <PlaceOrderButton view={view} buys={false} />
          </>
        ) : (
          <SignInButton />
        )}
      </div>
    </div>
  );
}

/**
 * Calls a hook while building its label, so it must be rendered as an element. Called as a plain
 * function in the condition above, it would change the order of hooks on sign-in.
 */
const SignInButton = () => (
  <Button
    kind="outlined"
    label={useText()('trade_loginTitle')}
    onClick={() => pushUnlessCurrent('/login')}
  />
);
