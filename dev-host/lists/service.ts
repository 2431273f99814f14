// Answers the requests of older applications: to the data service, and for what else they need.
import { type Answer, json, type Question, Refusal } from '../answers'
import { descriptors } from './descriptors'
import { listService, relatedTo } from './listService'

/** One operation, or several at once. */
export const answerLists = ({ site, body }: Question, name: string): Answer =>
  json(listService(site.lists?.collections ?? {})(name, JSON.parse(body)))

export const relatedPosts = ({ site, query }: Question): Answer =>
  json(relatedTo(query['permalink'], site.lists?.collections['Posts']))

/** The parts and texts of an application, by the name of its package. */
export function descriptor(_: Question, name: string): Answer {
  if (!Object.hasOwn(descriptors, name)) throw new Refusal(404, `There is no application ${name}.`)
  return json(descriptors[name])
}

/** The lists that the owner designed, with their items. */
export const designedLists = ({ site }: Question): Answer =>
  json(site.lists?.designed ? { success: true, payload: site.lists.designed } : { success: false })
