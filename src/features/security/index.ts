// With the routes, which each start loads: what the last run has left must not stay.
import './authenticator/keptKey';

export { routes } from './routes';
