export { daysBefore, earliestWholeMonth, useExchangeToday } from './exchangeDays';
