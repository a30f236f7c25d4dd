import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';

/** Covers the screen until the answer is there. */
export const whileLoading = <T>(answer: Promise<T>): Promise<T> => answer.finally(showLoading());
