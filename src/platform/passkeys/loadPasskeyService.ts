import type {
  AuthenticationResponseJSON,
  PublicKeyCredentialCreationOptionsJSON,
  PublicKeyCredentialRequestOptionsJSON,
  RegistrationResponseJSON,
} from '@simplewebauthn/browser';
import { hasShellPlugin, isNativeShell } from '../shell';

export type PasskeyCreation = PublicKeyCredentialCreationOptionsJSON;
export type PasskeyRequest = PublicKeyCredentialRequestOptionsJSON;
export type NewPasskey = RegistrationResponseJSON;
export type PasskeyAssertion = AuthenticationResponseJSON;

interface PasskeyService {
  isSupported(): Promise<boolean>;
  create(options: PasskeyCreation): Promise<NewPasskey>;
  sign(options: PasskeyRequest): Promise<PasskeyAssertion>;
}

/** The phone's passkey service, provided by the shell's native code. */
interface PasskeysPlugin {
  isSupported(): Promise<{ supported: boolean }>;
  create(call: { options: PasskeyCreation }): Promise<{ credential: NewPasskey }>;
  sign(call: { options: PasskeyRequest }): Promise<{ credential: PasskeyAssertion }>;
}

/** A plugin can be registered only once. */
let registered: PasskeysPlugin | undefined;

async function loadShellService(): Promise<PasskeyService> {
  const { registerPlugin } = await import('../registerPlugin');
  registered ??= registerPlugin<PasskeysPlugin>('Passkeys');
  const plugin = registered;
  return {
    isSupported: async () =>
      hasShellPlugin('Passkeys') && (await plugin.isSupported()).supported === true,
    create: async (options) => (await plugin.create({ options })).credential,
    sign: async (options) => (await plugin.sign({ options })).credential,
  };
}

async function loadBrowserService(): Promise<PasskeyService> {
  const browser = await import('@simplewebauthn/browser');
  return {
    isSupported: async () => browser.browserSupportsWebAuthn(),
    create: (optionsJSON) => browser.startRegistration({ optionsJSON }),
    sign: (optionsJSON) => browser.startAuthentication({ optionsJSON }),
  };
}

/**
 * Web pages in a native shell have no access to passkeys, so there the shell's native code requests
 * them.
 */
export const loadPasskeyService = () =>
  isNativeShell() ? loadShellService() : loadBrowserService();
