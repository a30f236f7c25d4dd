import { push } from '@/navigation';

/** To a person who can help: for now by a written question. */
export const openCustomerService = () => push('/personalFeedback');
