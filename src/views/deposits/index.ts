export { chooseDepositMethod } from './chooseDepositMethod';
export { MethodList, type MethodOption } from './MethodList';
export { openDepositPage } from './openDepositPage';
