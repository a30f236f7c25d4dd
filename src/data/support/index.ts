export { openCustomerService } from './openCustomerService';
export { useSupportUnread, watchSupportMessages } from './supportUnread';
