import { version } from '../../../package.json';

export const APP_VERSION = version;

/** The exchange and the about page name a release by it: date, running number and revision. */
export const APP_BUILD = '2026.1119.45 (64f9af90)';
