export { securityInfo, uaTime } from './securityInfo';
