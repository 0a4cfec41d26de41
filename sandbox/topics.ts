type Payload = Record<string, unknown>;

/**
 * Answers of the topic requests, which come over HTTP as well as over the broker. A key is the topic without its
 * client id and direction: "KZ/CLUBKZ/42/WEBAPP/NOTICIAS_CMS_APP/REQ/LISTADO" is "WEBAPP/NOTICIAS_CMS_APP/LISTADO".
 * Each domain adds its own where it registers its routes.
 */
export const topicAnswers: Record<string, (payload: Payload) => unknown> = {};

export function answerTopic(topic: string, payload: Payload): unknown {
  const key = topic.replace(/^KZ\/CLUBKZ\/\d+\//, '').replace(/\/REQ(?=\/|$)/, '');
  return topicAnswers[key]?.(payload) ?? { header: 404, STATUS_CODE: 404, MENSAJE: 'No existe' };
}
