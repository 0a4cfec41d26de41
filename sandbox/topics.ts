type Payload = Record<string, unknown>;

/**
 * Functions that answer topic requests, which come over HTTP or over the broker. The files in `routes` add them. A key
 * is the topic without prefix, client id and "REQ": "KZ/CLUBKZ/42/WEBAPP/NOTICIAS_CMS_APP/REQ/LISTADO" becomes
 * "WEBAPP/NOTICIAS_CMS_APP/LISTADO".
 */
export const topicAnswers: Record<string, (payload: Payload) => unknown> = {};

export function answerTopic(topic: string, payload: Payload): unknown {
  const key = topic.replace(/^KZ\/CLUBKZ\/\d+\//, '').replace(/\/REQ(?=\/|$)/, '');
  return topicAnswers[key]?.(payload) ?? { header: 404, STATUS_CODE: 404, MENSAJE: 'No existe' };
}
