export { forgetOldKeys } from './authenticator/keptKey';
export { routes } from './routes';
