import { expect, inject, test } from 'vitest'
import { siteOf } from '../../../dev-host'
import { field } from '../../../dev-host/site/parts'
import { openLive, openPage, serve, shared } from '../../../tests/browser'

const blankPage = shared(async () => {
  const page = await openPage()
  await page.goto(`${inject('modulesAddress')}/blank`)
  return page
})
async function show(kind: string, props: object, markup?: string) {
  const page = await blankPage()
  // Nothing of the field before is left.
  await page.evaluate(() => {
    document.documentElement.removeAttribute('style')
    document.body.replaceWith(document.createElement('body'))
  })
  await page.evaluate(
    `import('/src/features/fields/fields.testPage.ts').then(({ show }) => show(...${JSON.stringify([kind, props, markup])}))`,
  )
  const fault = () =>
    page.evaluate(`(() => {
    const field = document.querySelector('input, select')
    const note = document.getElementById(field.getAttribute('aria-describedby'))
    return [field.getAttribute('aria-invalid'), note && note.textContent]
  })()`)
  return { page, fault, input: page.locator('input, select'), heard: () => page.evaluate('field.heard.splice(0)') }
}

test('each letter reaches the model, and site code hears of one change when the visitor leaves', async () => {
  const { page, input, heard } = await show('TextInput', { compData: { value: '' } })
  await input.focus()
  await page.keyboard.type('ab')
  // Another prop changes while the model still has the old value.
  await page.evaluate('field.update({ isMobileView: true })')
  expect(await input.inputValue()).toBe('ab')
  expect(await page.evaluate('field.written')).toEqual(['a', 'ab'])
  await input.blur()
  expect(await heard()).toEqual(['focus', 'keyPress', 'onInput', 'keyPress', 'onInput', 'blur', 'change change ab'])
  await input.focus()
  await input.blur()
  expect(await heard()).toEqual(['focus', 'blur'])
  // As browsers fill in an address.
  await input.evaluate(field => {
    ;(field as HTMLInputElement).value = 'Ann'
    for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }))
  })
  expect(await heard()).toEqual(['onInput', 'change change Ann'])
  // Some password managers only tell of the change.
  await input.evaluate(field => {
    ;(field as HTMLInputElement).value = 'Bea'
    field.dispatchEvent(new Event('change', { bubbles: true }))
  })
  await input.focus()
  expect(await input.inputValue()).toBe('Bea')
  expect(await heard()).toEqual(['onInput', 'change change Bea', 'focus'])
  await page.evaluate(`field.update({ compData: { value: 'by site code' } })`)
  expect(await input.inputValue()).toBe('by site code')
  await page.evaluate('field.update({ compData: { value: null } })')
  expect(await input.inputValue()).toBe('')
})

test('who scrolls the page from a number that he has entered leaves it as it is', async () => {
  const { page, input } = await show('TextInput', { compData: { textType: 'number', value: '' } })
  await page.evaluate(`document.documentElement.style.height = '3000px'`)
  await input.click()
  await page.keyboard.type('9')
  await page.mouse.wheel(0, 100)
  await expect.poll(() => page.evaluate('scrollY')).toBeGreaterThan(0)
  expect(await input.inputValue()).toBe('9')
})

test('the visitor goes on typing where he is while site code puts his words into another form', async () => {
  const { page, input } = await show('TextInput', { compData: { value: '5550142' } })
  await input.focus()
  await page.keyboard.press('ArrowLeft')
  await page.evaluate(`field.update({ compData: { value: '555 01 42' } })`)
  await page.keyboard.type('9')
  expect(await input.inputValue()).toBe('555 01 492')
})

test('a word that a phone’s keyboard composes is there once, though site code writes it in capitals', async () => {
  const { page, input } = await show('TextInput', { compData: { value: '' } })
  const keyboard = await page.context().newCDPSession(page)
  await input.focus()
  for (const text of ['t', 'te', 'ten']) {
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
    await page.evaluate(value => (window as any).field.update({ compData: { value } }), text)
    await page.evaluate(value => (window as any).field.update({ compData: { value } }), text.toUpperCase())
  }
  await keyboard.send('Input.insertText', { text: 'ten' })
  await expect.poll(() => input.inputValue()).toBe('TEN')
})

test('a late answer of site code takes no letter away from who types fast', async () => {
  const { page, input } = await show('TextInput', { compData: { value: '' } })
  await input.focus()
  // In one task, as the browser lets letters pass before answers.
  await page.evaluate(() => {
    const { field } = window as any
    const answer = (value: string) => field.update({ compData: { value } })
    for (const letter of 'ten') {
      document.execCommand('insertText', false, letter)
      const { value } = document.activeElement as HTMLInputElement
      answer(value)
      if (value !== 't') answer(value.slice(0, -1).toUpperCase())
    }
  })
  expect(await input.inputValue()).toBe('ten')
  await page.evaluate(`field.update({ compData: { value: 'TEN' } })`)
  await expect.poll(() => input.inputValue()).toBe('TEN')
})

test('what is wrong stands beside a field once the visitor has left it, until that is mended', async () => {
  const { page, input, fault } = await show('TextInput', {
    compData: { textType: 'email' },
    compProp: { required: true },
  })
  expect(await fault()).toEqual(['false', null])
  await input.focus()
  await input.blur()
  expect(await fault()).toEqual(['true', 'Please fill out this field.'])
  await input.fill('ann@example.com')
  await input.blur()
  expect(await fault()).toEqual(['false', null])
  await page.evaluate(`field.component.requestSetCustomValidity('We know this address.')`)
  await expect.poll(fault).toEqual(['true', 'We know this address.'])
})

test('a list keeps the choice, and says where none was made', async () => {
  const compData = {
    // The last one has no value.
    options: [...['Bowl', 'Cup'].map(text => ({ text, value: text })), { text: 'Mug' }],
    placeholder: { text: 'Choose', value: '' },
  }
  const { page, input, heard, fault } = await show('ComboBoxInput', { compData, compProp: { required: true } })
  await input.focus()
  await input.blur()
  expect(await fault()).toEqual(['true', 'Please select an item in the list.'])
  await heard()
  await input.selectOption('Cup')
  await page.evaluate('field.update({ isMobileView: true })')
  expect([await input.inputValue(), await heard(), await fault()]).toEqual([
    'Cup',
    ['change change Cup'],
    ['false', null],
  ])
  await input.selectOption('Mug')
  await page.evaluate('field.update({ isMobileView: true })')
  expect([await input.inputValue(), await heard()]).toEqual(['Mug', ['change change Mug']])
  // Other options come, as for another choice in the list before this one.
  const other = { ...compData, value: 'Cup', options: [{ text: 'Milk', value: 'Milk' }] }
  await page.evaluate(`field.update({ compData: ${JSON.stringify(other)} })`)
  expect(await input.locator('option:checked').textContent()).toBe('Choose')
})

test('a choice keeps its value when the browser translates the list', async () => {
  const options = [{ text: 'Cup', value: 'Cup' }]
  const { page, input } = await show('ComboBoxInput', { compData: { options } })
  await input.locator('option', { hasText: 'Cup' }).evaluate(option => (option.textContent = 'Tasse'))
  await input.selectOption({ label: 'Tasse' })
  expect(await page.evaluate('field.written')).toEqual(['Cup'])
})

test('a centred choice stands in the middle of its list', async () => {
  const { input } = await show('ComboBoxInput', {
    compData: { options: [] },
    compProp: { textAlignment: 'center', textPadding: 20 },
  })
  const sides = await input.evaluate(list => [getComputedStyle(list).paddingLeft, getComputedStyle(list).paddingRight])
  expect(sides[0]).toBe(sides[1])
})

test.each(['TextInput', 'ComboBoxInput'])('%s: site code that empties a form finds no fault in it', async kind => {
  const compData = { value: 'Cup', options: [{ text: 'Cup', value: 'Cup' }] }
  const { page, input, fault } = await show(kind, { compData, compProp: { required: true } })
  await input.focus()
  await input.blur()
  await page.evaluate(`field.update({ compData: { ...${JSON.stringify(compData)}, value: '' } })`)
  await expect.poll(() => input.inputValue()).toBe('')
  expect(await fault()).toEqual(['false', null])
  await input.focus()
  await input.blur()
  await expect.poll(fault).toEqual(['true', expect.any(String)])
})

test('in a dark field for dates, the sign of the browser’s calendar is light', async () => {
  const box = [0, 0, 300, 80] as const
  const site = siteOf([{ id: 'day', ...field('Day', '', box, box, { textType: 'date' }) }])
  const theme = site.pages['masterPage']!.data['theme_data']!['THEME_DATA'] as unknown as { color: string[] }
  const host = await serve({ site })
  const page = await openPage()
  const scheme = async () => {
    await page.goto(host.address)
    await page.waitForFunction('window.APP_LOADED')
    return page.locator('#day input').evaluate(input => getComputedStyle(input).colorScheme)
  }
  expect(await scheme()).toBe('normal')
  Object.assign(theme.color, { 1: '#111111', 15: '#EEEEEE' })
  expect(await scheme()).toBe('dark')
})

test('a phone number with blanks stands in a right-to-left field as it was written', async () => {
  const phone = field('טלפון', '', [0, 0, 300, 68], [20, 0, 280, 68])
  const site = siteOf([{ ...phone, properties: { ...phone.properties!, textAlignment: 'right' } }])
  const host = await serve({ site })
  const page = await openLive(host.address, { isPainted: true })
  // The browser draws round corners a little differently each time.
  await page.addStyleTag({ content: '#SITE_PAGES input { border-radius: 0 !important }' })
  const input = page.locator('#SITE_PAGES input')
  const pictureOf = async (number: string, name = 'value') => {
    await input.evaluate((field, change) => Object.assign(field, change), { value: '', [name]: number })
    return (await input.screenshot()).toString('base64')
  }
  // This mark can't be seen. It makes what follows run to the right in any field.
  const leftToRight = '\u200E'
  for (const name of ['value', 'placeholder']) {
    const isAsWritten = async () =>
      (await pictureOf('052 555 0142', name)) === (await pictureOf(`${leftToRight}052 555 0142`, name))
    // The first picture may still have another font.
    await expect.poll(isAsWritten).toBe(true)
  }
})
