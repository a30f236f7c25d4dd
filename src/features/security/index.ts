export { deleteExpiredAuthenticatorKeys } from './authenticator/storedAuthenticatorKey';
export { routes } from './routes';
