// The chat's events, with the numbers by which the reporting service knows them. Some share one.
export const events = {
  EXPAND_CHAT: 523,
  SEND_MESSAGE: 524,
  REALTIME_ACTIVITY: 530,
  ADD_ATTACHMENT_CLICK: 563,
  IMAGE_CLICK: 772,
  CHAT_DISPLAYED: 701,
  CALL_TO_ACTION_CLICK: 706,
  LCF_SUBMISSION: 766,
  COPY_COUPON_CODE: 767,
  SOCIAL_CHAT_NEW_CONVERSION: 773,
  SOCIAL_CHAT_SEARCH_MEMBER: 828,
  DEBUG: 572,
  GROUP_CHAT_CREATE_START: 825,
  GROUP_CHAT_CREATE_MEMBER_PICKER_NEXT: 826,
  GROUP_CHAT_CREATE_MEMBER_PICKER_BACK: 827,
  GROUP_CHAT_CREATE_MEMBER_PICKER_FILTER: 828,
  GROUP_CHAT_CREATE_MEMBER_PICKER_CHECKBOX_CLICKED: 829,
  GROUP_CHAT_CREATE_MEMBER_PICKER_REMOVE: 830,
  GROUP_CHAT_CREATE_ROOM_INFO_BACK: 827,
  GROUP_CHAT_CREATE_ROOM_INFO_CREATE: 826,
  GROUP_CHAT_CREATE_ROOM_INFO_UPLOAD_AVATAR: 831,
  GROUP_CHAT_MENU_CLICKED: 832,
  GROUP_CHAT_MENU_SELECTED: 833,
  GROUP_CHAT_MEMBERS_CLICK_ADD: 834,
  GROUP_CHAT_MEMBERS_CLICK_REMOVE: 840,
  GROUP_CHAT_MEMBERS_CONFIRM_ADD: 826,
  GROUP_CHAT_MEMBERS_CONFIRM_REMOVE: 841,
  GROUP_CHAT_MEMBERS_PICKER_CHECKBOX_CLICKED: 829,
  GROUP_CHAT_MEMBERS_PICKER_REMOVE: 830,
  GROUP_CHAT_INFO_UPLOAD_AVATAR: 831,
  GROUP_CHAT_INFO_CONFIRM: 826,
  GROUP_CHAT_LEAVE_CONFIRM: 837,
  FILE_UPLOAD_FROM_CLIPBOARD: 726,
} as const
/**
 * Code passes names around, not numbers, because a number doesn't tell which event it was: 826
 * stands for four names, and 828 for a search in the social chat as well as for the filter of the
 * member picker. The logger looks the number up only when it builds the record. The fixed fields
 * below are keyed by this type too, so a misspelt event there doesn't compile.
 */
export type BiEvent = keyof typeof events

/**
 * For events whose room type is known beforehand. A click on the group's menu thus goes out as 832
 * with origin web, room type group chat and referral group chat room. The referral also separates
 * events that share a number: 831 is an avatar in a new group with new group-info, and in an
 * existing one with group chat info. Entries written out in full leave the room type to the
 * caller, as the upload from the clipboard does.
 */
const ofGroup = (referralInfo: string) => ({ origin: 'web', chatRoomType: 'group chat', referralInfo })

/** What certain events always say. Their callers add the rest. */
export const eventFields: Partial<Record<BiEvent, Readonly<Record<string, string>>>> = {
  GROUP_CHAT_CREATE_START: ofGroup('new chat'),
  GROUP_CHAT_CREATE_MEMBER_PICKER_NEXT: { origin: 'web', referralInfo: 'new group-members picker' },
  GROUP_CHAT_CREATE_MEMBER_PICKER_CHECKBOX_CLICKED: ofGroup('new group-members picker'),
  GROUP_CHAT_CREATE_MEMBER_PICKER_REMOVE: { origin: 'web', referralInfo: 'new group-members picker' },
  GROUP_CHAT_CREATE_ROOM_INFO_CREATE: { origin: 'web', referralInfo: 'new group-info' },
  GROUP_CHAT_CREATE_ROOM_INFO_UPLOAD_AVATAR: { origin: 'web', referralInfo: 'new group-info' },
  GROUP_CHAT_LEAVE_CONFIRM: ofGroup('group chat leave room'),
  GROUP_CHAT_MENU_SELECTED: ofGroup('group chat room options'),
  GROUP_CHAT_MENU_CLICKED: ofGroup('group chat room'),
  GROUP_CHAT_MEMBERS_CLICK_ADD: ofGroup('group chat info'),
  GROUP_CHAT_MEMBERS_CLICK_REMOVE: ofGroup('group chat info'),
  GROUP_CHAT_MEMBERS_CONFIRM_REMOVE: ofGroup('group chat info'),
  GROUP_CHAT_MEMBERS_PICKER_CHECKBOX_CLICKED: ofGroup('group chat info'),
  GROUP_CHAT_MEMBERS_PICKER_REMOVE: ofGroup('group chat info'),
  GROUP_CHAT_MEMBERS_CONFIRM_ADD: ofGroup('chat group add member'),
  GROUP_CHAT_INFO_CONFIRM: ofGroup('edit group details'),
  GROUP_CHAT_INFO_UPLOAD_AVATAR: ofGroup('group chat info'),
  FILE_UPLOAD_FROM_CLIPBOARD: { direction: 'contact - site', origin: 'web', platform: 'widget' },
}
/** These don't say in which mode the chat runs. */
export const withoutMode = /^(?:GROUP_CHAT|FILE_UPLOAD)/
