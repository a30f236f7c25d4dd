import {
  loadService,
  type NewPasskey,
  type PasskeyAssertion,
  type PasskeyCreation,
  type PasskeyRequest,
} from './loadService';
import { PasskeyError } from './PasskeyError';

export { PasskeyError, type PasskeyProblem } from './PasskeyError';
export type { NewPasskey, PasskeyAssertion, PasskeyCreation, PasskeyRequest };

export const canUsePasskeys = (): Promise<boolean> =>
  loadService()
    .then((service) => service.isSupported())
    .catch(() => false);

/** Lets the user make a passkey on this device; fails with a `PasskeyError`. */
export const createPasskey = (options: PasskeyCreation): Promise<NewPasskey> =>
  loadService()
    .then((service) => service.create(options))
    .catch(explain);

/** Lets the user sign a challenge with a passkey; fails with a `PasskeyError`. */
export const signWithPasskey = (request: PasskeyRequest): Promise<PasskeyAssertion> =>
  loadService()
    .then((service) => service.sign(request))
    .catch(explain);

function explain(error: unknown): never {
  throw new PasskeyError(error);
}
