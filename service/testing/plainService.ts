// For walks: the back end as it may be when it isn't ours.
import type { RequestHandler } from 'express'
import type { ServiceReply } from '@/core/service'
import { knownReplies, type KnownMembers } from './knownMembers'

/** Names that the phone looks up by code, so that they can't be missing. */
const isLookup = (path: string) => /^(filters|login)\//i.test(path)

/** What a text says to people only. Codes, keys and states are left, and names that serve as keys. */
const isForPeople = (name: string) =>
  /(name|desc|description|remarks?|reason|comment|city|address|date|mobile\d?|eta)$/i.test(name) &&
  !/^((Initiative_?|Category|Module|Crop_?|Info_Source_|Cluster_|Approver_|Depot_)?name|DEMO_DATE|Dispatch_Date|Delivery_Request_Date|Description|Return_Reason_Desc)$/i.test(
    name,
  )

/** What a service may leave out it may also write as null. Half of the members have their turn at each. */
const isNullInstead = (name: string) => name.length % 2 === 0

function asSent(value: unknown, known: KnownMembers, name = ''): unknown {
  if (typeof value === 'number') return String(value)
  if (typeof value === 'string') return isForPeople(name) ? null : value
  if (Array.isArray(value)) return value.map((item) => asSent(item, known, name))
  if (!value || typeof value !== 'object') return value
  return Object.fromEntries(
    Object.entries(value).flatMap(([key, item]) => {
      const member = known.get(key) ?? known.get('*')
      if (member) return [[key, asSent(item, member.members, key)]]
      return isNullInstead(key) ? [[key, null]] : []
    }),
  )
}

/**
 * Every reply holds the listed members and tells nothing else, with numbers as texts, and null for texts that are neither
 * a code nor a key nor a state.
 */
export const sendsPlainReplies: RequestHandler = (request, response, next) => {
  const path = request.path.split('/api/')[1] ?? ''
  const known = knownReplies.get(path)
  if (!known || isLookup(path)) return next()

  const send = response.json.bind(response)
  response.json = ({ Code, Data, ...others }: ServiceReply) => {
    const isText = typeof Data === 'string'
    return send({ Code, Data: isText ? Data : asSent(Data, known), ...(asSent(others, known) as object) })
  }
  next()
}
