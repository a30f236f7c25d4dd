import type { ForcedResponse } from '../Conditions';
import { badParameter, integerField, optionalText, textField } from './readBody';

/**
 * Reads `answers` of a scenario request: `[{ "path": "/spot/api/…", "code": "10178", "msg": "…",
 * "data": {}, "status": 200, "times": 1 }]`. Only `path` is required. `html` sends a web page
 * instead of an envelope.
 */
export function readForcedResponses(value: unknown): ForcedResponse[] {
  if (value === undefined) return [];
  if (!Array.isArray(value)) throw badParameter('answers');
  return value.map((one) => {
    if (typeof one !== 'object' || one === null) throw badParameter('answers');
    const answer: Record<string, unknown> = { ...one };
    const status = integerField(answer, 'status', 200);
    if (status < 200 || status > 599) throw badParameter('status');
    return {
      path: textField(answer, 'path'),
      times: integerField(answer, 'times', 1),
      status,
      code: optionalText(answer, 'code') ?? String(status === 200 ? 1 : status),
      msg: optionalText(answer, 'msg') ?? 'Request failed',
      data: answer.data ?? null,
      html: optionalText(answer, 'html'),
    };
  });
}
