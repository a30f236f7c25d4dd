import { version } from '../../../package.json';

export const APP_VERSION = version;

/** The exchange and the about page name a release by it: date, running number and revision. */
export const APP_BUILD = '2026.1119.45 (64f9af90)';

/** Goes up with every release: the exchange tells by it whether there is a newer one. */
export const APP_BUILD_NUMBER = 91;
