// Site code speaks with applications, services and the editor, and changes the visitor's consent.
import { given, type TopicEvent, topicCall } from '../../../frames/protocol'
import { isRecord } from '../../../helpers/records'
import type { ConsentCategories } from '../../../page/records'
import { tellEach } from '../../../view-model/tellEach'
import { channelFor } from '../parentChannel'
import type { SiteApi } from '.'

export const others = {
  googleAnalytics: ({ site, message }) => void site.$call('reportGoogleAnalytics', ...[message['data']].flat()),

  async subscribePubSubEvent({ site, context, appDefId = '', msgData }) {
    const type = 'invoke_worker_subscribers'
    const { eventKey = '', callbackId, receivePastEvents } = given(topicCall, msgData)
    const tell = (event: TopicEvent): void =>
      context.tell({ type, appDefId, data: { eventKey: event.name, eventData: event } })
    context.atEnd(() => site.$call('leaveTopic', appDefId, eventKey, context.id))
    const past = await site.$call('followTopic', appDefId, eventKey, context.id, tell)
    if (!receivePastEvents || !past?.length) return
    const data = { eventKey, callbackId, eventDataArray: past, invokePastEvents: true as const }
    context.tell({ type, appDefId, data })
  },
  publishPubSubEvent({ site, context, appDefId = '', msgData }) {
    const { eventKey = '', eventData, isPersistent } = given(topicCall, msgData)
    site.$call('tellTopic', appDefId, eventKey, eventData, context.id, isPersistent)
  },
  unsubscribePubSubEvent({ site, context, appDefId = '', msgData }) {
    site.$call('leaveTopic', appDefId, given(topicCall, msgData).eventKey ?? '', context.id)
  },

  setTPANativeComponentProps: ({ site, data: { controllerId = '', props } }) =>
    site.$call('updateControllerProps', controllerId, props ?? {}),
  openMessageChannel({ site, data: { appDefinitionId = '' }, answer }) {
    const port = channelFor(site, appDefinitionId, 'code')
    if (!port) throw 'DID NOT CREATE MESSAGE CHANNEL'
    answer({ appDefinitionId }, [port])
  },
  notifyEventToEditorApp({ site, data: { appDefinitionId = '', eventData } }) {
    const { notifyApplicationRequestCallbacks: hearers } = site.$model.platformDSCommunicationAspect
    tellEach(site, hearers, hear => hear(appDefinitionId, eventData))
  },

  resetConsentPolicy({ site }) {
    site.$call('resetPolicy')
    return {}
  },
  setConsentPolicy({ site, message }) {
    const policy = message['data']
    if (!isRecord(policy)) throw 'A consent policy is a record of categories.'
    return site.$call('setConsentPolicy', policy as ConsentCategories)
  },
} satisfies Partial<SiteApi>
