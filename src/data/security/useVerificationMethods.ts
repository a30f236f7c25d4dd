import { useUser } from '@/session';
import { verificationMethodsOf } from './verificationMethods';

/** Re-renders whenever the exchange sends changed user data. */
export const useVerificationMethods = () => verificationMethodsOf(useUser());
