export { reportCrash, startCrashReporter } from './crashReports';
