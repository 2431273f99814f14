// Checks how component types are registered and extended.
import { expect, test, vi } from 'vitest'
import { defineMixin } from './defineComponent'
import { createCompRegistrar } from './registrar'

/**
 * Exercises registration, extension and the building of classes, each test with registrars of its
 * own, so that nothing leaks between them or into the registrar that the program shares. The mixin
 * adds one method, and `hasMixin` looks for it on the prototype of the built class to tell whether
 * an extension arrived.
 */
const mixin = defineMixin({ isExtended: () => true })
const hasMixin = (component: any): boolean => Boolean(component.prototype.isExtended)

test('a class is created once, and again after its type was extended', () => {
  const registrar = createCompRegistrar().register('Box', { displayName: 'Box' })
  const first = registrar.getCompClass('Box')!
  expect(registrar.getCompClass('Box')).toBe(first)
  registrar.extend('Box', mixin)
  expect(hasMixin(registrar.getCompClass('Box')!.type)).toBe(true)
})

test('a type can be extended before it is registered, and overrides can not be extended', () => {
  const registrar = createCompRegistrar()
  registrar.extend('Box', mixin)
  registrar.register('Box', {})
  expect(hasMixin(registrar.getCompReactClass('Box'))).toBe(true)
  // `extend` returns nothing, so it has to end the chain. The second `register` is ignored because
  // the first definition is an override, and the type serves as its display name.
  registrar.register('Own', { componentOverride: true }).register('Own', { displayName: 'later' }).extend('Own', mixin)
  expect(registrar.getCompReactClass('Own')!.displayName).toBe('Own')
  expect(hasMixin(registrar.getCompReactClass('Own'))).toBe(false)
})

test('extensions for one type run before those for all types, and only in their own runtime', () => {
  const registrar = createCompRegistrar().register('Box', {})
  const log: unknown[] = []
  // Logs the call and hands the class on unchanged.
  const note = (name: string) => (component: any, type?: string) => (log.push([name, type]), component)
  registrar.registerCommonExtensionForAllComponents(note('all'))
  registrar.registerExtension('Box', note('box'))
  // Both extensions sit in the shared state, so a fresh runtime builds the class without them.
  registrar.getCompClass('Box', false, registrar.generateRuntimeState())
  expect(log).toEqual([])
  registrar.getCompClass('Box')
  expect(log).toEqual([
    ['box', 'Box'],
    ['all', undefined],
  ])
})

test('an unknown type is reported and renders nothing', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(createCompRegistrar().getCompClass('Nothing')).toBeUndefined()
  expect(report).toHaveBeenCalledWith('Component not implemented:', 'Nothing')
  report.mockRestore()
})
