import { formatDate } from '@/lib/dates';
import { deviceInfoJson } from '@/net/http';

/** Goes along with changes of how an account is protected: when, by the device's own clock. */
export const uaTime = () => formatDate(new Date());

/** Where the others say from which device the change comes. */
export const securityInfo = deviceInfoJson;
