// The bar with quick actions on phones, such as calling, writing, and actions of applications.
import { settings } from '../../helpers/settings'
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'
import * as model from './model'

/** The settings of an action that an application has added. */
interface AddedAction {
  appId: string
  enabled?: boolean
  notificationCount?: number
  color?: string
}

const types = ['QuickActionBar', 'MobileActionsMenu'].map(name => `wysiwyg.viewer.components.${name}`)

export const quickActions = feature({
  state: { dynamicActions: [] as readonly AddedAction[] },
  setters: { setDynamicActions: 'dynamicActions' },
  functions: {
    /** Adds or changes an application's action. New ones are added at the front. */
    setQuickAction(appId: string, change: Omit<AddedAction, 'appId'>): void {
      if (appId !== settings.chatApplication) {
        throw new Error(`failed to add unsupported dynamic actions with app ids: "${appId}"`)
      }
      const { dynamicActions } = this.$model.QuickActionBarAspect
      const isThere = dynamicActions.some(action => action.appId === appId)
      const changed = (action: AddedAction): AddedAction =>
        action.appId === appId ? { ...action, ...change, appId } : action
      this.setDynamicActions(isThere ? dynamicActions.map(changed) : [{ ...change, appId }, ...dynamicActions])
    },
  },
  model,
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  props: () => import('./props'),
  packages: ['quickActionBar', 'mobileActionsMenu'],
  withOwnProps: ['quickActionBar'],
})
