import { formatDate } from './formatDate';

/** "2026/12/30 08:00:00": in futures, messages, questions to the support and around the account. */
export const formatSlashedDate = (time: number | null | undefined) =>
  formatDate(time, 'yyyy/MM/dd HH:mm:ss');
