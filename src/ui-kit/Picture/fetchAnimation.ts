import { fetchCrossOrigin } from '@/platform/fetchCrossOrigin';

export async function fetchAnimation(source: string, signal: AbortSignal): Promise<Response> {
  const response = await fetchCrossOrigin(source, { signal });
  if (!response.ok) throw new Error(`The server responded with status ${response.status}`);
  return response;
}
