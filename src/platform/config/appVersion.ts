import { version } from '../../../package.json';

export const APP_VERSION = version;

/**
 * Name of the release, sent to the exchange and displayed on the about page: date, running number
 * and revision.
 */
export const APP_BUILD = '2026.1119.45 (64f9af90)';

/**
 * Increases with each release. The app offers an update if the exchange reports a higher number.
 */
export const APP_BUILD_NUMBER = 91;
