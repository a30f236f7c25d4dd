/*
 * Fetches creation options from the exchange, has the device make a passkey from them and
 * registers it. Each step needs the result of the one before, and failures come back as a result
 * instead of being thrown by the device steps.
 */
import { type ApiResult, failure, responseIsSuccess } from '@/net/http';
import { createPasskey } from '@/platform/passkeys';
import { refreshSignedInUser } from '@/session';
import { explainPasskeyError } from './explainPasskeyError';
import { readPasskeyCreation } from './readOptions';
import { fetchPasskeyCreation, registerPasskey } from './requests';

/** Makes a passkey on this device and registers it for the signed-in user. */
export async function addPasskey(): Promise<ApiResult<unknown>> {
  const options = await fetchPasskeyCreation();
  if (!responseIsSuccess(options)) return options;
  try {
    const passkey = await createPasskey(readPasskeyCreation(options.data));
    const registered = await registerPasskey(passkey);
    // Not awaited: the caller gets its answer without waiting for the user's data to reload.
    if (responseIsSuccess(registered)) void refreshSignedInUser();
    return registered;
  } catch (error) {
    return failure('-1', explainPasskeyError(error));
  }
}
