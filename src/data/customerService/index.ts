export { openCustomerService } from './openCustomerService';
