export { openCustomerService } from './openCustomerService';
export { useSupportUnread, watchCustomerService } from './supportUnread';
