import { useUser } from '@/session';
import { protectionOf } from './protection';

/** Follows each change as soon as the exchange has told of it. */
export const useProtection = () => protectionOf(useUser());
