import type { ForcedResponse } from '../Conditions';
import { badParameter, integerField, optionalText, textField } from './readBody';

/**
 * Reads `responses` of a scenario request: `[{ "path": "/spot/api/…", "code": "10178", "msg": "…",
 * "data": {}, "status": 200, "times": 1 }]`. Only `path` is required. `html` sends a web page
 * instead of an envelope.
 */
export function readForcedResponses(value: unknown): ForcedResponse[] {
  if (value === undefined) return [];
  if (!Array.isArray(value)) throw badParameter('responses');
  return value.map((item) => {
    if (typeof item !== 'object' || item === null) throw badParameter('responses');
    const response: Record<string, unknown> = { ...item };
    const status = integerField(response, 'status', 200);
    if (status < 200 || status > 599) throw badParameter('status');
    return {
      path: textField(response, 'path'),
      times: integerField(response, 'times', 1),
      status,
      code: optionalText(response, 'code') ?? String(status === 200 ? 1 : status),
      msg: optionalText(response, 'msg') ?? 'Request failed',
      data: response.data ?? null,
      html: optionalText(response, 'html'),
    };
  });
}
